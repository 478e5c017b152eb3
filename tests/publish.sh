#!/usr/bin/env bash
# Builds the game for the systems of families and looks whether all of it is there, and only one thing to start on top.
set -eu
cd "$(dirname "$0")/.."
out=$(mktemp -d)
trap 'rm -rf "$out"' EXIT

# look SYSTEM PLACE PROGRAM LIBRARY...: the libraries lie beside the program, the content in PLACE.
look() {
    local system=$1 content=$2 program=$3 beside; shift 3
    dotnet publish src/Game -c Release -r "$system" -o "$out/$system" -v q
    cd "$out/$system"
    beside=$(dirname "$program")
    for file in "$program" "${@/#/$beside/}" "$content"/content/{settings/GameConfig.yaml,words/voice/words.zip}; do
        [ -s "$file" ] || { echo "$system lacks $file:"; find . -maxdepth 4 -not -path "*/content/*"; exit 1; }
    done
    # Whoever opens the folder sees what to start.
    [ "$(ls "$beside" | wc -l)" -le 8 ] || { echo "$system has too much beside its program:"; ls "$beside"; exit 1; }
    cd - > /dev/null
}

look linux-x64 . Rovlex libraylib.so libSkiaSharp.so libe_sqlite3.so
# Started from elsewhere, with nothing set: a double click gives a program no more.
(cd / && env -i "$out/linux-x64/Rovlex" check) || { echo "The Linux program doesn't start."; exit 1; }
grep -q "$(git rev-parse HEAD)" "$out/linux-x64/content/settings/Build/LastBuildConfig.yaml" || { echo "Nobody can tell what the program was made from."; exit 1; }
look win-x64 . Rovlex.exe raylib.dll libSkiaSharp.dll e_sqlite3.dll
look osx-arm64 Rovlex.app/Contents Rovlex.app/Contents/MacOS/Rovlex libraylib.dylib libSkiaSharp.dylib libe_sqlite3.dylib
mac=$out/osx-arm64/Rovlex.app/Contents
grep -q "<string>rovlexgame</string>" "$mac/Info.plist" && [ -s "$mac/Resources/Rovlex.icns" ] || { echo "The Mac isn't told of the game's links or picture."; exit 1; }
echo "Linux, Windows and Mac have everything."
