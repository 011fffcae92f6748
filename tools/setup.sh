# Sourced by ./play and ./check: installs missing packages and builds one preset.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

# Prints the first of these packages that the system offers.
offered() {
    for package in "$@"; do
        # Systems give some packages different names. An unknown package has no candidate.
        if [[ "$(LC_ALL=C apt-cache policy "$package")" == *"Candidate: "[^\(]* ]]; then
            echo "$package"
            return
        fi
    done
    return 1
}

# install_packages PACKAGE...   "a|b": either will do
install_packages() {
    local missing=() chosen=()
    for package in "$@"; do
        grep -qx installed <<<"$(dpkg-query -W -f='${db:Status-Status}\n' ${package//|/ } 2>/dev/null)" || missing+=("$package")
    done
    [ ${#missing[@]} -eq 0 ] && return
    local root=() can_install=1
    if [ "$(id -u)" != 0 ]; then
        root=(sudo)
        command -v sudo >/dev/null || can_install=  # Debian has no sudo when root was given a password
    fi
    [ -z "$can_install" ] || "${root[@]}" apt-get update -qq
    for package in "${missing[@]}"; do
        chosen+=("$(offered ${package//|/ })") || {
            echo "This system doesn't offer the package ${package//|/ or }."
            [ -n "$can_install" ] || echo "Its list of packages may be missing: root gets it with apt-get update."
            exit 1
        }
    done
    if [ -z "$can_install" ]; then
        echo "Packages are missing, and only root can install them here. As root run this, then start again:"
        echo "apt-get update && apt-get install --no-install-recommends ${chosen[*]}"
        exit 1
    fi
    echo "Installing: ${chosen[*]}"
    "${root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${chosen[@]}" >/dev/null
}

# Reads what ninja prints, and tells how far the build is: on a terminal all the time, in a log every half minute.
# Everything that a compiler has said is passed on.
progress() {
    local line done all left interval=30 next=15 clear='' end=$'\n'
    [ -t 1 ] && interval=0 next=2 clear=$'\r\e[K' end=''
    SECONDS=0
    while IFS= read -r line; do
        if [[ $line =~ ^@([0-9]+)/([0-9]+)@ ]]; then
            ((SECONDS >= next && BASH_REMATCH[1])) || continue
            done=${BASH_REMATCH[1]} all=${BASH_REMATCH[2]} next=$((SECONDS + interval))
            left=$((SECONDS * (all - done) / done))
            printf '%sBuilding: %d %%, about %d min left%s' "$clear" $((100 * done / all)) $(((left + 59) / 60)) "$end"
        elif [[ $line != "ninja: no work to do." ]]; then
            printf '%s%s\n' "$clear" "$line"
        fi
    done
    printf '%s' "$clear"
}

# build PRESET TARGET...   Runs in a shell of its own, whose end gives back the lock.
build() (
    preset=$1
    shift
    mkdir -p build
    exec 9>"build/$preset.lock"
    flock -n 9 || { echo "Another start is building already; this one waits for it."; flock 9; }
    {
        if [ ! -f "build/$preset/build.ninja" ]; then
            echo "Building for the first time; this takes some minutes."
            cmake --preset "$preset" >/dev/null
        fi
        NINJA_STATUS="@%f/%t@" cmake --build "build/$preset" --target "$@" | progress
    } 9>&-  # what the build starts doesn't hold the lock, since some of it may outlive the build
)

install_packages $(<packages.txt)
