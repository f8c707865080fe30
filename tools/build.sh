# Sourced by ./play and ./test: installs what is missing, then configures and builds.
# shellcheck shell=bash

# can_build COMPILER: GCC 12 miscompiles coroutines, on which the whole game runs; older Clangs lack parts of C++20.
can_build()
{
    "$1" -dM -E -x c++ /dev/null 2>/dev/null |
        awk '$2 == "__GNUC__" {gcc = $3} $2 == "__clang_major__" {clang = $3} END {exit !(clang ? clang >= 16 : gcc >= 13)}'
}

compiler()
{
    local candidate
    for candidate in "${CXX:-}" clang++-19 clang++ g++; do
        if [ -n "$candidate" ] && can_build "$candidate"; then
            echo "$candidate"
            return
        fi
    done
    return 1
}

say_what_is_needed()
{
    echo "To build the game, this machine needs Clang 16 or GCC 13 or newer, CMake, Ninja" \
        "and these, libraries with their headers:" \
        "$(sed -n 's/^[^# ][^ ]*  *//p' tools/packages.txt | paste -sd, | sed 's/,/, /g')." >&2
}

# runtime_of COMPILER: the package with what a Clang's sanitizers and fuzzers link, if there is one.
runtime_of()
{
    local package
    package=libclang-rt-$("$1" -dumpversion | cut -d. -f1)-dev
    ! "$1" --version | grep -q clang || ! apt-cache show "$package" >/dev/null 2>&1 || echo "$package"
}

install_packages()
{
    command -v apt-get >/dev/null || return 0 # whoever misses something hears of it when the build begins
    local wanted missing
    wanted=$(sed -n 's/^\([^# ][^ ]*\).*/\1/p' tools/packages.txt)
    if [ -n "${CXX:-}" ] && can_build "$CXX"; then
        wanted=$(grep -vE '^(clang|lld|libclang-rt)-19' <<<"$wanted") # what belongs to our usual compiler
        wanted+=" $(runtime_of "$CXX")"
    fi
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

configure()
{
    local directory=$1 cache=$2 compiler
    shift 2
    compiler=$(compiler) && command -v cmake >/dev/null && command -v ninja >/dev/null || { say_what_is_needed; exit 1; }
    [ "$(cat "$directory/compiler" 2>/dev/null)" = "$compiler" ] || rm -f "$directory/CMakeCache.txt" "$directory/build.ninja"
    echo "$compiler" >"$directory/compiler"
    [ -f "$directory/build.ninja" ] || cmake -S . -B "$directory" -G Ninja \
        -DCMAKE_CXX_COMPILER="$compiler" -DCONTENT_CACHE="$cache" "$@" >"$directory.log" 2>&1 ||
        { cat "$directory.log" >&2; say_what_is_needed; exit 1; }
}

# build DIRECTORY "TARGET..." [cmake options]
build()
{
    local directory=$1 targets=$2 cache=${XDG_CACHE_HOME:-${HOME:-$PWD/build}/.cache}/cold-mile-packer
    shift 2
    mkdir -p "$directory" "$cache"
    find "$cache" -type f -atime +30 -delete 2>/dev/null || true # another build may be packing
    # clang refuses a precompiled header that is older than the packages it was made from.
    [ ! -e /var/lib/dpkg/status ] || find "$directory" -maxdepth 4 -name '*.pch' ! -newer /var/lib/dpkg/status -delete
    configure "$directory" "$cache" "$@"
    # shellcheck disable=SC2086
    cmake --build "$directory" --target $targets ${JOBS:+-j "$JOBS"}
}

# refuse_warnings DIRECTORY: a player's build lets them pass, ours doesn't.
refuse_warnings()
{
    [[ $(cat "$1/compiler") == *clang* ]] || return 0 # GCC also warns of what is sound
    ninja -C "$1" -t cleandead >/dev/null # or a source file that is gone would be blamed for ever
    local file objects=()
    while read -r file; do
        [ ! -e "${file%.warnings}" ] || objects+=("$file") # others were not built to the end, or are of an earlier time
    done < <(find "$1" -name '*.warnings')
    [ ${#objects[@]} = 0 ] || { cat "${objects[@]}" >&2; echo "Warnings count as errors here." >&2; exit 1; }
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
