#!/bin/sh
# Compiles by way of ccache, which knows a checkout's files by their place in it, so that every checkout gains.
#
# Precompiled headers are never the same to the byte. What they are made of, macros included, is hashed beside them,
# and ccache takes that for them: an undone change costs nothing.
set -eu
root="${0%/cmake/*}"

case "$*" in
    *.gch*)
        previous=
        for word; do
            shift
            if [ "$previous" = -o ]; then
                headers="$word"
                word="$word.text"
            fi
            set -- "$@" "$word"
            previous="$word"
        done
        # An old result would be read in place of its headers.
        rm -f "$headers"
        "$@" -E -dD
        sed "s|$root/||g" "$headers.text" | sha256sum > "$headers.sum"
        "$@"
        mv "$headers.text" "$headers"
        ;;
    *)
        started=$(date +%s.%N)
        env CCACHE_BASEDIR="$root" CCACHE_NOHASHDIR=1 CCACHE_PCH_EXTSUM=1 \
            CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ccache "$@"
        # What was edited meanwhile is newer than the result, so the next build compiles it again. Ninja 1.11 does
        # not see that by itself.
        previous=
        for word; do
            if [ "$previous" = -o ]; then touch -d "@$started" "$word"; fi
            previous="$word"
        done
        ;;
esac
