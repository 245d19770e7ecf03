#!/usr/bin/env bash
# Kills the run of the ten levels at random moments: each level that counts as won has paid its stars, once.
set -euo pipefail
cd "$(dirname "$0")/../.."
game=${GAME:-build/wrenchvale}

shown() {  # the text of a label at home
    printf 'expect PlayButton 60\nwait 3\nsays %s ?\nquit\n' "$2" > "$1/look.txt"
    "$game" --headless --save "$1/save" --script "$1/look.txt" 2>&1 | sed -n 's/.*it says "\(.*\)".*/\1/p' | tr -d , || true
}

for round in $(seq 1 "${1:-8}"); do
    folder=$(mktemp -d)
    "$game" --headless --save "$folder/save" --script tests/scripts/ten_levels.txt > /dev/null 2>&1 &
    sleep "0.$((RANDOM % 9))$((RANDOM % 10))"
    { kill -9 $! && wait $!; } 2> /dev/null || true
    shown "$folder" Lives/Amount > /dev/null  # what is told only once hides the display
    level=$(shown "$folder" LevelCountLabel) stars=$(shown "$folder" Stars/Amount)
    level=${level:-1} stars=${stars:-3}  # the first story hides them
    echo "killed in level $level with $stars stars"
    [ "$stars" = $((100 * (level - 1))) ] || [ "$level$stars" -le 13 ] || exit 1  # the first three are spent before level 1
    rm -r "$folder"
done
