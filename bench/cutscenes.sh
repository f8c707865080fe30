#!/bin/bash
# Makes docs/pictures/cutscenes.jpg anew, from what bench_Cutscenes films. Needs ImageMagick.
set -euo pipefail
cd "$(dirname "$0")/.."
. tools/build.sh
build build/release "bench_Cutscenes content" >/dev/null
folder=build/cutscenes
rm -rf $folder
mkdir -p $folder
for scene in opening Level03 ending1 ending2 ending3; do
    build/release/bench/bench_Cutscenes $scene $folder
done
tiles=()
for picture in opening-008 opening-014 opening-023 opening-037 opening-050 opening-058 opening-070 Level03-end-005 \
    Level03-end-009 ending1-009 ending1-017 ending1-022 ending2-020 ending2-024 ending3-009 ending3-021; do
    tiles+=("$folder/$picture.png")
done
montage -background '#11151c' "${tiles[@]}" -crop 1280x560+0+80 +repage -tile 4x -geometry 480x210+3+3 -quality 78 \
    docs/pictures/cutscenes.jpg
