#!/usr/bin/env bash
# Every panel and scene opens alone with its sample data, and draws itself, without an error.
set -uo pipefail
cd "$(dirname "$0")/../.."
game=${GAME:-build/wrenchvale}
script=$(mktemp)
trap 'rm "$script"' EXIT
printf 'wait 1\nwait 2\n' > "$script"

status=0
for file in data/panels/*.layout data/scenes/*.layout; do
    name=$(basename "$file" .layout)
    [ "$name" != Boot ] || continue  # it is what opens the others
    said=$("$game" --headless --screen "$name" --script "$script" 2>&1) && continue
    echo "$name: $(grep -v '^info' <<< "$said")"
    status=1
done
exit $status
