#!/usr/bin/env bash
# Makes docs/pictures/arsenal.jpg, abilities.jpg and masks.jpg anew, from what bench_Sheets takes. Needs ImageMagick.
set -euo pipefail
cd "$(dirname "$0")/.."
. tools/build.sh
build build/release "bench_Sheets content" >/dev/null
folder=build/sheets
rm -rf $folder
build/release/bench/bench_Sheets $folder

# sheet NAME COLUMNS
sheet()
{
    local tiles=() file caption
    for file in "$folder/$1"/*.png; do
        caption=$(basename "$file" .png)
        tiles+=(-label "${caption#* }" "png:$file")
    done
    montage -background '#11151c' -fill '#eee8d5' -font Roboto-Bold -pointsize 17 "${tiles[@]}" \
        -tile "$2x" -geometry 480x270+3+3 -sampling-factor 4:2:0 -quality 65 "docs/pictures/$1.jpg"
}
sheet arsenal 4
sheet abilities 4
montage "$folder"/masks/*.png -tile 2x -geometry 760x428+0+0 -quality 80 docs/pictures/masks.jpg
