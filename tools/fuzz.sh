#!/usr/bin/env bash
# ./test --fuzz [SECONDS [TARGET...]]: fuzzes each target for so long, by default all of them for a minute. The whole
# game is built with sanitizers and tells the fuzzer which code an input reaches. What was found is kept for the next
# time; an input that fails belongs among the seeds once its fault is mended.
set -euo pipefail
cd "$(dirname "$0")/.."
. tools/build.sh
export directory=build/sanitize seconds=${1:-60}
[[ $seconds =~ ^[1-9][0-9]*$ ]] || { echo "--fuzz needs the seconds for each target first" >&2; exit 2; }
names=("${@:2}")
[ ${#names[@]} -gt 0 ] || mapfile -t names < <(basename -s .cpp tests/fuzz/*.cpp)

fuzz()
{
    local found=$directory/fuzz/$1
    mkdir -p "$found"
    if "$directory/tests/fuzz_$1" -max_total_time="$seconds" -timeout=100 -artifact_prefix="$found-" \
        "$found" "tests/fuzz/$1" >"$found.log" 2>&1; then
        echo "$1: $(grep -a -m1 -w DONE "$found.log")"
    else
        tail -n 40 "$found.log"
        echo "$1 FAILED, see $found.log"
        return 1
    fi
}
export -f fuzz

install_packages
build "$directory" "${names[*]/#/fuzz_}" -DSANITIZE=ON
printf '%s\n' "${names[@]}" | xargs -P "${JOBS:-$(nproc)}" -n 1 bash -c 'fuzz "$1"' fuzz || exit 1
