#!/bin/sh
# Compiles by way of ccache. Not so what precompiles headers: the result knows the headers by their times, which
# differ in another checkout.
case "$*" in
    *.gch*) exec "$@" ;;
    *) exec env CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ccache "$@" ;;
esac
