# Sourced by ./play and ./check: installs missing packages and builds one preset.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

# The first of these packages that the system offers.
offered() {
    for package in "$@"; do
        # Systems differ in what they call a package: one that isn't known has no candidate.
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
    local root=()
    [ "$(id -u)" = 0 ] || root=(sudo)
    "${root[@]}" apt-get update -qq
    for package in "${missing[@]}"; do
        chosen+=("$(offered ${package//|/ })") || { echo "This system doesn't offer the package ${package//|/ or }."; exit 1; }
    done
    echo "Installing: ${chosen[*]}"
    "${root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${chosen[@]}" >/dev/null
}

# build PRESET TARGET...
build() {
    local preset=$1
    shift
    if [ ! -f "build/$preset/build.ninja" ]; then
        echo "Building for the first time; this takes some minutes."
        cmake --preset "$preset" >/dev/null
    fi
    # A terminal shows how far it is; a log holds only what the compiler said.
    local quiet=(--quiet)
    [ -t 1 ] && quiet=()
    cmake --build "build/$preset" --target "$@" -- "${quiet[@]}"
}

install_packages $(<packages.txt)
