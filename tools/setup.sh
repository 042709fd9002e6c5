# Read by play, test and bench/run: installs what is missing, then builds.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

# install_packages [FURTHER PACKAGES]
install_packages()
{
    local wanted missing as_root=
    wanted=$(cat tools/packages.txt; printf '%s\n' "$@")
    missing=$(comm -23 <(sort <<<"$wanted") <(dpkg-query -W -f '${db:Status-Status} ${Package}\n' $wanted 2>/dev/null | sed -n 's/^installed //p' | sort))
    [ -n "$missing" ] || return 0
    echo "Installing Debian packages:" $missing
    [ "$(id -u)" = 0 ] || as_root="sudo"
    $as_root apt-get -q update
    $as_root env DEBIAN_FRONTEND=noninteractive apt-get -q install -y --no-install-recommends $missing
}

# build KIND TARGET [CMAKE OPTIONS]: KIND is the folder below build/.
build()
{
    local kind=$1 target=$2
    shift 2
    if [ ! -f "build/$kind/build.ninja" ]; then
        echo "Preparing build/$kind"
        cmake -S . -B "build/$kind" -G Ninja "$@" >"/tmp/cmake.$$" 2>&1 || { cat "/tmp/cmake.$$"; rm "/tmp/cmake.$$"; return 1; }
        rm "/tmp/cmake.$$"
    fi
    echo "Building (only what changed)"
    NINJA_STATUS="[%f/%t] " ninja -C "build/$kind" "$target"
}
