#!/usr/bin/env bash
# Makes docs/pictures/cutscenes.jpg anew, from what bench_Cutscenes films. Needs ImageMagick.
set -euo pipefail
cd "$(dirname "$0")/.."
. tools/build.sh
build build/release "bench_Cutscenes content" >/dev/null
folder=build/cutscenes
rm -rf $folder
mkdir -p $folder
printf '%s\n' opening Level03-end Level06-end Level09-end HouseCalls3-end Level12-end Level15-end Level16-end \
    SecondCornet3 Level18-end WrensTale3-end Level21-end Level24-end ending1 ending2 ending3 |
    xargs -P4 -I{} build/release/bench/bench_Cutscenes {} $folder
tiles=()
for picture in opening-008 opening-022 opening-042 Level03-end-010 Level06-end-003 Level06-end-008 Level06-end-018 \
    Level09-end-012 Level09-end-017 HouseCalls3-end-005 Level12-end-015 Level15-end-012 Level16-end-017 \
    Level16-end-019 SecondCornet3-start-003 SecondCornet3-end-007 Level18-end-004 WrensTale3-end-004 Level21-end-006 \
    Level21-end-017 Level24-end-007 Level24-end-014 ending1-020 ending1-028 ending2-041 ending2-047 ending3-014 \
    ending3-019; do
    tiles+=("$folder/$picture.png")
done
montage -background '#11151c' "${tiles[@]}" -crop 1280x560+0+80 +repage -tile 4x -geometry 480x210+3+3 -quality 77 \
    docs/pictures/cutscenes.jpg
