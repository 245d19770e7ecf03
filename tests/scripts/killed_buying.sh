#!/usr/bin/env bash
# Kills the game while it buys coins: whatever the store sold has reached the purse at the next start, once.
set -euo pipefail
cd "$(dirname "$0")/../.."
game=${GAME:-build/wrenchvale}

purse() {
    printf 'expect PlayButton 60\nwait 3\nsays Coins/Amount ?\nquit\n' > "$1/look.txt"
    "$game" --headless --save "$1/save" --script "$1/look.txt" 2>&1 | sed -n 's/.*it says "\(.*\)".*/\1/p' | tr -d , || true
}

for round in $(seq 1 "${1:-8}"); do
    folder=$(mktemp -d)
    mkdir "$folder/save"
    printf 'i\tPip_play_init\t1\n' > "$folder/save/preferences.txt"  # the first car's story was heard
    { printf 'tap Coins/Plus 60\n'
      for _ in $(seq 400); do printf 'tap Coins1/Body/Buy 20\nexpect RewardPopup 20\nwait 0.4\nkey back\n'; done
      printf 'quit\n'; } > "$folder/buy.txt"
    "$game" --headless --save "$folder/save" --script "$folder/buy.txt" > /dev/null 2>&1 &
    sleep "1.$((RANDOM % 10))$((RANDOM % 10))"
    { kill -9 $! && wait $!; } 2> /dev/null || true
    coins=$(purse "$folder")
    [ -n "$coins" ] || coins=$(purse "$folder")  # a purchase that had yet to arrive stood in front of it
    sold=$(cat "$folder/save/services/store.txt" 2> /dev/null | wc -l || true)
    echo "killed after $sold purchases with $coins coins"
    [ "$coins" = $((1000 * sold)) ] || exit 1
    rm -r "$folder"
done
