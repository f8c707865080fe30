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
for picture in opening-008 opening-015 opening-022 opening-036 opening-042 opening-053 Level03-end-004 Level03-end-009 \
    ending1-016 ending1-024 ending1-034 ending2-021 ending2-041 ending2-047 ending3-016 ending3-019; do
    tiles+=("$folder/$picture.png")
done
montage -background '#11151c' "${tiles[@]}" -crop 1280x560+0+80 +repage -tile 4x -geometry 480x210+3+3 -quality 78 \
    docs/pictures/cutscenes.jpg
