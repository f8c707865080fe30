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

# build DIRECTORY "TARGET..." [cmake options]
build()
{
    local directory=$1 targets=$2 cache=${XDG_CACHE_HOME:-${HOME:-$PWD/build}/.cache}/cold-mile-packer
    shift 2
    mkdir -p "$directory" "$cache"
    find "$cache" -type f -atime +30 -delete
    # clang refuses a precompiled header that is older than the packages it was made from.
    find "$directory" -maxdepth 4 -name '*.pch' ! -newer /var/lib/dpkg/status -delete
    [ -f "$directory/build.ninja" ] || cmake -S . -B "$directory" -G Ninja \
        -DCMAKE_CXX_COMPILER=clang++-19 -DCONTENT_CACHE="$cache" "$@" >"$directory.log" 2>&1 ||
        { cat "$directory.log" >&2; exit 1; }
    # shellcheck disable=SC2086
    cmake --build "$directory" --target $targets ${JOBS:+-j "$JOBS"}
}

# Turns the lines of a build into one that counts up, or into a line for every tenth where there is no terminal.
show_progress()
{
    local line percent shown=-1
    while read -r line; do
        [[ $line =~ ^\[([0-9]+)/([0-9]+)\]\ (Building|Linking|Packing) ]] || continue
        percent=$((100 * BASH_REMATCH[1] / BASH_REMATCH[2]))
        if [ -t 1 ]; then
            printf '\rBuilding the game: %3d %%' "$percent"
        elif ((percent / 10 > shown)); then
            echo "Building the game: $percent %"
        fi
        shown=$((percent / 10))
    done
    if [ -t 1 ] && ((shown >= 0)); then echo; fi
}
