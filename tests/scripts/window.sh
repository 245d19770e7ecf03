#!/usr/bin/env bash
# The game as a player starts it, in a window (one that nobody sees) and in real time: every frame is drawn, through the
# curtain and a blur into the first level, and progress goes to the player's own folder.
set -euo pipefail
cd "$(dirname "$0")/../.."
game=${GAME:-build/wrenchvale}
folder=$(mktemp -d)
trap 'rm -r "$folder"' EXIT

{
    sed '/says LevelText Lv.1$/q' tests/scripts/first_car.txt
    echo "film $folder/level 2 2"
    echo "wait 5"
} > "$folder/script.txt"
XDG_DATA_HOME=$folder SDL_VIDEODRIVER=offscreen SDL_AUDIODRIVER=dummy "$game" --size 320x180 --script "$folder/script.txt"

[ -n "$(ls "$folder/wrenchvale")" ] || { echo "No progress was kept."; exit 1; }
# A picture of one colour would pack into a few hundred bytes.
[ "$(stat -c %s "$folder/level02.png")" -gt 20000 ] || { echo "The level's picture is blank."; exit 1; }
