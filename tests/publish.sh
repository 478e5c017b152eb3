#!/usr/bin/env bash
# Builds the game for the systems of families and looks whether all of it is there: program, native libraries, content.
set -eu
cd "$(dirname "$0")/.."
out=$(mktemp -d)
trap 'rm -rf "$out"' EXIT

look() {
    local system=$1; shift
    dotnet publish src/Game -c Release -r "$system" -o "$out/$system" -v q
    for file in "$@" content/settings/GameConfig.yaml content/words/voice/words.zip; do
        [ -s "$out/$system/$file" ] || { echo "$system lacks $file:"; ls "$out/$system" | head -n 60; exit 1; }
    done
}

look win-x64 Rovlex.exe coreclr.dll raylib.dll libSkiaSharp.dll e_sqlite3.dll
look osx-arm64 Rovlex libcoreclr.dylib libraylib.dylib libSkiaSharp.dylib libe_sqlite3.dylib
echo "Windows and Mac have everything."
