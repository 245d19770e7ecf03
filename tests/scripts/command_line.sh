#!/usr/bin/env bash
# What the program answers to options that play no script.
set -uo pipefail
cd "$(dirname "$0")/../.."
game=${GAME:-build/wrenchvale}
folder=$(mktemp -d)
trap 'rm -r "$folder"' EXIT

answers() {  # STATUS TEXT OPTION...
    local said
    said=$("$game" "${@:3}" 2>&1)
    [ $? = "$1" ] && [[ $said == *"$2"* ]] || { echo "${*:3}: expected $1 and \"$2\", but it said: $said"; exit 1; }
}
answers 0 "--screen NAME" --help
answers 2 "--screen NAME" --size wide
answers 2 "There is no script" --headless --script nowhere.txt
answers 0 "2 won, 0 lost" --headless --auto 1-2
answers 2 "There is no script" --headless --script tests
answers 0 "level 2147483647: " --headless --auto 2147483647
answers 0 "0 won, 0 lost" --headless --auto -2147483648-2147483647
(unset DISPLAY WAYLAND_DISPLAY SDL_VIDEODRIVER; answers 1 "There is no display" --save "$folder/unseen") || exit 1

# Progress goes to the player's own folder, also where the setting for it is empty or no whole path.
echo "wait 0.1" > "$folder/script.txt"
for data in "" here; do
    HOME=$folder/home$data XDG_DATA_HOME=$data SDL_VIDEODRIVER=offscreen SDL_AUDIODRIVER=dummy "$game" --script "$folder/script.txt"
    [ -e "$folder/home$data/.local/share/wrenchvale/preferences.txt" ] || { echo "XDG_DATA_HOME=\"$data\": no progress"; exit 1; }
done
