#!/usr/bin/env bash
# Two games on one save would wipe out each other's progress: the second one is refused, until the first has ended.
set -euo pipefail
cd "$(dirname "$0")/../.."
game=${GAME:-build/wrenchvale}
folder=$(mktemp -d)
first=
trap '[ -z "$first" ] || kill -9 "$first" || true; rm -r "$folder"' EXIT

for _ in $(seq 10000); do echo "wait 600"; done > "$folder/idle.txt"
"$game" --headless --save "$folder/save" --script "$folder/idle.txt" > /dev/null 2>&1 &
first=$!
until [ -e "$folder/save/preferences.txt" ]; do sleep 0.1; done

second() { "$game" --headless --save "$folder/save" --auto 1-1 2>&1; }
if said=$(second) || [ "$said" != "The game is running already." ]; then
    echo "Beside another game it said: $said"
    exit 1
fi
{ kill -9 "$first" && wait "$first"; } 2> /dev/null || true
first=
second || { echo "A killed game still keeps its save."; exit 1; }
