# Sourced by ./play and ./check: installs missing packages and builds one preset.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

# install_packages PACKAGE...
install_packages() {
    local missing=()
    for package in "$@"; do
        [ "$(dpkg-query -W -f='${db:Status-Status}' "$package" 2>/dev/null)" = installed ] || missing+=("$package")
    done
    [ ${#missing[@]} -eq 0 ] && return
    echo "Installing: ${missing[*]}"
    local root=()
    [ "$(id -u)" = 0 ] || root=(sudo)
    "${root[@]}" apt-get update -qq
    "${root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null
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
