#!/usr/bin/env bash
# compile.sh CHECKOUT COMPILER ARGUMENT...: compiles, through ccache if it is there, so that one checkout finds what
# another has made. The compiler's warnings stay beside the object, for ./test.
set -euo pipefail
checkout=$1
shift
export GLIBC_TUNABLES=glibc.malloc.hugetlb=1 # with large pages clang takes a tenth less time
export CCACHE_BASEDIR=$checkout CCACHE_NOHASHDIR=1 CCACHE_PCH_EXTSUM=1 CCACHE_SLOPPINESS=pch_defines,time_macros
export CCACHE_DEPEND=1 # or it would preprocess whatever it has to compile, for a sixth of the time

previous=
for argument; do
    case $previous in
        -o) output=$argument ;;
        -MF) depfile=$argument ;;
    esac
    previous=$argument
done

# A precompiled header holds the paths of its checkout, so each makes its own.
cache=(ccache)
[[ " $* " != *" -emit-pch "* ]] && command -v ccache >/dev/null || cache=()

status=0
"${cache[@]}" "$@" 2>"$output.warnings" || status=$?
cat "$output.warnings" >&2
[ -s "$output.warnings" ] || rm "$output.warnings"
[ $status = 0 ] || exit $status

# ccache knows a precompiled header by the sum beside it, which covers what went into it and is the same everywhere.
if [[ " $* " == *" -emit-pch "* ]]; then
    {
        echo "${*//"$checkout"/}"
        sed -e '1s/^[^:]*://' -e 's/\\$//' "$depfile" | xargs cat
    } | sha256sum >"$output.sum"
fi
