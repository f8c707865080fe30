#!/usr/bin/env bash
# How large the packed content is, and how long it takes to pack a change to one asset of each kind.
set -euo pipefail
cd "$(dirname "$0")/.."
release=$PWD/build/release
work=$(mktemp -d)
trap 'rm -rf "$work"' EXIT
cp -rL assets "$work/assets"
cp -r "$release/content" "$work/content"

target() { awk -v what="$1" -v figure="$2" -v limit="$3" -v unit="$4" 'BEGIN {
    printf "target|%s|%.3g %s|at most %g %s|%s\n", what, figure, unit, limit, unit, figure <= limit ? "met" : "MISSED" }'; }

pack()
{
    "$release/tools/packer" "$work/assets" "$work/content" "$cache" "$PWD" >/dev/null
}

target "all bundles together" "$(du -sb "$release/content/AssetBundles" | awk '{print $1 / 1e6}')" 150 MB
cache=$(sed -n 's/^CONTENT_CACHE:[A-Z]*=//p' "$release/CMakeCache.txt")
pack
while read -r kind file; do
    sed -i '1s/$/ /' "$work/assets/$file"
    start=$(date +%s.%N)
    pack
    target "packing a changed $kind" "$(awk "BEGIN { print $(date +%s.%N) - $start }")" 3 s
done <<'CHANGES'
model level_environment/Props/Models/Crate.mesh.json
picture ui/Map/Pictures/Chapter04.picture.json
level level_definitions/LevelDefinitions/Level01.asset.json
sound level_audio/Footsteps/Sounds/Water.sound.json
CHANGES
