#!/usr/bin/env bash
# Plays the real game in a window with real keys and a real mouse: a new family finds its way in, the child says who it is, comes to
# the pier, runs into town, looks at its room and is there again at the next start.
# Usage: tests/play.sh FOLDER   (keeps its pictures and log there, and a dump of a crash: dotnet-dump analyze FILE)
set -u
cd "$(dirname "$0")/.."
mkdir -p "$1"
out=$(realpath "$1")
rm -f "$out"/crash-*.dmp
data=$(mktemp -d)
display=:$((90 + RANDOM % 100))
Xvfb $display -screen 0 1280x720x24 > /dev/null 2>&1 &
screen=$!
trap 'kill ${game:-} $screen 2> /dev/null; rm -rf "$data"' EXIT
export DISPLAY=$display

fail() { echo "$1"; tail -n 15 "$out/game.log"; exit 1; }

# Says how the game has ended and what it left of itself.
gone() {
    wait "$game"
    fail "The game has ended with code $? $1. $(ls "$out"/crash-*.dmp 2> /dev/null)"
}

noErrors() { ! grep -nE -A3 "^(Exception|Error)" "$out/game.log" || fail "Errors were logged."; }

# Waits until the log has a line as often as asked.
await() {
    for _ in $(seq 1 "$3"); do
        [ "$(grep -c "$1" "$out/game.log")" -ge "$2" ] && return
        kill -0 "$game" 2> /dev/null || gone "while waiting for: $1"
        sleep 1
    done
    fail "This never came: $1"
}

start() {
    : > "$out/game.log"
    # Only a crash writes one: its threads with their stacks.
    DOTNET_DbgEnableMiniDump=1 DOTNET_DbgMiniDumpType=1 DOTNET_DbgMiniDumpName="$out/crash-%p.dmp" \
        dotnet run --no-build --project src/Game -- --data "$data" > "$out/game.log" 2>&1 &
    game=$!
}

quit() {
    kill -TERM "$(pgrep -P "$game" -n || echo "$game")"
    for _ in $(seq 1 20); do
        kill -0 "$game" 2> /dev/null || { wait "$game" || gone "at its end"; return; }
        sleep 1
    done
    fail "The game did not end."
}

# Keys with time between them: a machine without a graphics card draws few pictures a second.
press() {
    for key in "$@"; do
        xdotool key "$key"
        sleep 0.7
    done
}

point() {
    xdotool mousemove "$1" "$2"
    sleep 0.4
    xdotool mousedown 1
    sleep 0.4
    xdotool mouseup 1
}

# Waits until a screen stands, and takes its picture.
at() {
    await "Navigating to screen $1" 1 90
    sleep 2
    import -window root "$out/$1.png"
}

start
at ExistingAccount; press Return
at GetStarted; press Return
at SelectLanguage; point 1036 452
at SelectGrade; press Right Right Return
at FineTune; press Right Return
at NameInput; xdotool type Mika; press Return Return
at SignUp; xdotool type sofia@example.com; press Return Return Down Down Return
at Confirmation; press Return
await "Navigating to screen SelectCharacter" 1 90
sleep 4
import -window root "$out/who.png"
press Right Right Return Down Return
await "Entering Vorn.Project.PlayingState" 1 20
sleep 2
import -window root "$out/pier.png"
# Keys do nothing before the child has looked around.
for _ in $(seq 150); do
    grep -q "'TutorialMove' to 'Initiated'" "$out/game.log" && break
    xdotool mousemove_relative -- 60 0
    sleep 0.2
done
await "'TutorialMove' to 'Initiated'" 1 20
xdotool keydown w; sleep 3; xdotool key space
await "'TutorialMove' to 'Completed'" 1 60
xdotool keyup w
import -window root "$out/town.png"
press Escape
await "Navigating to screen Inventory" 1 20
sleep 2
import -window root "$out/room.png"
press Escape
await "Entering Vorn.Project.PlayingState" 2 20
quit
noErrors

start
await "Instantiated area" 1 60
sleep 3
quit
noErrors
grep -q "Creating anonymous account" "$out/game.log" && fail "The second start forgot the child."
echo "Played twice; the child was known again."
