#!/usr/bin/env bash
# compile.sh CHECKOUT COMPILER ARGUMENT...: compiles through ccache, so that one checkout finds what another has made.
set -euo pipefail
checkout=$1
shift
export GLIBC_TUNABLES=glibc.malloc.hugetlb=1 # with large pages clang takes a tenth less time

if [[ " $* " != *" -emit-pch "* ]]; then
    CCACHE_BASEDIR=$checkout CCACHE_NOHASHDIR=1 CCACHE_PCH_EXTSUM=1 CCACHE_SLOPPINESS=pch_defines,time_macros \
        exec ccache "$@"
fi

# A precompiled header holds the paths of its checkout, so each makes its own. ccache knows it by the sum beside it,
# which covers what went into it and is the same everywhere.
"$@"
previous=
for argument; do
    case $previous in
        -o) output=$argument ;;
        -MF) depfile=$argument ;;
    esac
    previous=$argument
done
{
    echo "${*//"$checkout"/}"
    sed -e '1s/^[^:]*://' -e 's/\\$//' "$depfile" | xargs cat
} | sha256sum >"$output.sum"
