# Sourced by ./play and ./test: installs what is missing, then configures and builds.
# shellcheck shell=bash

install_packages()
{
    local wanted missing
    wanted=$(grep -v '^#' tools/packages.txt)
    # shellcheck disable=SC2086
    missing=$(comm -23 <(printf '%s\n' $wanted | sort) \
        <(dpkg-query -W -f='${db:Status-Status} ${Package}\n' 2>/dev/null | awk '$1 == "installed" {print $2}' | sort -u))
    [ -z "$missing" ] && return
    local admin=()
    if [ "$(id -u)" != 0 ]; then
        command -v sudo >/dev/null || { echo "These packages are missing, and there is no sudo to install them:" $missing >&2; exit 1; }
        admin=(sudo)
    fi
    echo "Installing packages:" $missing
    "${admin[@]}" apt-get update -qq
    # shellcheck disable=SC2086
    "${admin[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends $missing >/dev/null
}

# build DIRECTORY TARGET [cmake options]
build()
{
    local directory=$1 target=$2
    shift 2
    export CCACHE_BASEDIR=${CCACHE_BASEDIR:-$PWD} CCACHE_NOHASHDIR=1
    [ -f "$directory/build.ninja" ] || cmake -S . -B "$directory" -G Ninja \
        -DCMAKE_CXX_COMPILER=clang++-19 -DCMAKE_C_COMPILER=clang-19 "$@" >"$directory.log" 2>&1 ||
        { cat "$directory.log" >&2; exit 1; }
    cmake --build "$directory" --target "$target" ${JOBS:+-j "$JOBS"}
}
