#!/bin/sh
# Compiles with ccache, by paths relative to the checkout, so that one checkout can use what another has compiled.
#
# A precompiled header never comes out the same to the byte. So its preprocessed text is hashed into a file beside
# it, by which ccache knows it: when a change is undone, the earlier results count again.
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
        # GCC would read the old precompiled header in place of the headers.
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
        # The result gets the time at which compiling began: a source that was edited meanwhile is newer, and
        # the next build compiles it again. Ninja 1.11 does not see that by itself.
        previous=
        for word; do
            if [ "$previous" = -o ]; then touch -d "@$started" "$word"; fi
            previous="$word"
        done
        ;;
esac
