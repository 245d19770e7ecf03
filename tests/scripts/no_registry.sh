#!/usr/bin/env bash
# Whoever cannot have the packages of the npm registry learns it before anything is compiled.
set -euo pipefail
cd "$(dirname "$0")/../.."
folder=$(mktemp -d)
trap 'rm -r "$folder"' EXIT

cmake --preset dev -B "$folder" -DNPM="$(command -v false)" > "$folder/log"
! cmake --build "$folder" --target wrenchvale -- -k 8 > "$folder/log" || { echo "It was built without the packages."; exit 1; }
compiled=$(find "$folder" -name '*.o' -o -name '*.pch')
[ -z "$compiled" ] || { echo "This was compiled first:"; echo "$compiled"; exit 1; }
