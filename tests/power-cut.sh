#!/bin/bash
# Cuts the power at random moments of a new player's first start, and starts again. Run by hand, as root: it mounts a disk of its own,
# and what had not reached that disk is lost, as in a real cut.   tests/power-cut.sh [how often]
set -eu
cd "$(dirname "$0")/.."
game=$(ls src/Desktop/bin/Debug/net10.0/*/Qov)
place=$(mktemp -d)
trap 'mountpoint -q "$place/disk" && umount "$place/disk"; rm -rf "$place"' EXIT
mkdir "$place/disk"
failed=0
for i in $(seq "${1:-12}"); do
    truncate -s 0 "$place/image"
    truncate -s 300M "$place/image"
    mkfs.ext4 -q "$place/image"
    mount -o loop "$place/image" "$place/disk"
    "$game" --headless --data "$place/disk/data" --go Mypage >"$place/first.log" 2>&1 &
    sleep "$((RANDOM % 8 + 2)).$((RANDOM % 10))"
    cp "$place/image" "$place/cut" # what the disk holds at this moment
    kill -9 $! 2>/dev/null || true
    wait $! 2>/dev/null || true
    umount "$place/disk"

    mount -o loop "$place/cut" "$place/disk"
    saved=$(stat -c %s "$place/disk/data/save/uuid" 2>/dev/null || echo none)
    empty=$(find "$place/disk/data/save" -size 0 2>/dev/null | wc -l)
    if "$game" --headless --data "$place/disk/data" --go Mypage >"$place/second.log" 2>&1 && [ "$empty" = 0 ]; then
        echo "cut $i: home again (login: $saved bytes)"
    else
        failed=$((failed + 1))
        echo "cut $i: FAILED, $empty empty values"
        tail -3 "$place/second.log"
    fi
    umount "$place/disk"
done
[ $failed = 0 ]
