#!/usr/bin/env bash
# What the program answers to options that play no script.
set -uo pipefail
cd "$(dirname "$0")/../.."
game=${GAME:-build/wrenchvale}

answers() {  # STATUS TEXT OPTION...
    local said
    said=$("$game" "${@:3}" 2>&1)
    [ $? = "$1" ] && [[ $said == *"$2"* ]] || { echo "${*:3}: expected $1 and \"$2\", but it said: $said"; exit 1; }
}
answers 0 "--screen NAME" --help
answers 2 "--screen NAME" --size wide
answers 2 "There is no script" --headless --script nowhere.txt
answers 0 "2 won, 0 lost" --headless --auto 1-2
