#!/usr/bin/env bash
# The game as a player starts it, in a window (one that nobody sees) and in real time: every frame is drawn, through the
# curtain and a blur into the first level, and progress goes to the player's own folder. Then on a small screen, which its
# window must fit, until the terminal is closed.
set -euo pipefail
cd "$(dirname "$0")/../.."
game=${GAME:-build/wrenchvale}
folder=$(mktemp -d)
screen=
trap '[ -z "$screen" ] || kill "$screen"; rm -r "$folder"' EXIT

{
    sed '/says LevelText Lv.1$/q' tests/scripts/first_car.txt
    echo "film $folder/level 2 2"
    echo "wait 5"
} > "$folder/script.txt"
XDG_DATA_HOME=$folder SDL_VIDEODRIVER=offscreen SDL_AUDIODRIVER=dummy "$game" --size 320x180 --script "$folder/script.txt"

[ -n "$(ls "$folder/wrenchvale")" ] || { echo "No progress was kept."; exit 1; }
# A picture of one colour would pack into a few hundred bytes.
[ "$(stat -c %s "$folder/level02.png")" -gt 20000 ] || { echo "The level's picture is blank."; exit 1; }

Xvfb -displayfd 3 -screen 0 1366x768x24 3> "$folder/display" 2> /dev/null &
screen=$!
until [ -s "$folder/display" ]; do sleep 0.1; done
export DISPLAY=:$(cat "$folder/display")
XDG_DATA_HOME=$folder SDL_VIDEODRIVER=x11 SDL_AUDIODRIVER=dummy "$game" > "$folder/log" 2>&1 &
played=$!
window=$(timeout 60 xdotool search --sync --onlyvisible --name Wrenchvale | head -n 1)
eval "$(xdotool getwindowgeometry --shell "$window")"
[ "$WIDTH" -le 1366 ] && [ "$HEIGHT" -le 768 ] || { echo "The window is larger than the screen: $WIDTH x $HEIGHT."; exit 1; }
until grep -q "In the garage" "$folder/log"; do kill -0 "$played" && sleep 0.2; done
kill -HUP "$played"
wait "$played" || { echo "The game did not end properly."; exit 1; }
