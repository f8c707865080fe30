#!/usr/bin/env bash
# Makes docs/pictures/stages.jpg, shore.jpg, bandstand.jpg and vehicles.jpg anew, from what bench_Watch films: a picture
# of each second. A change to a road may change the run: then look for another moment in build/stages, and name it here.
# Needs ImageMagick.
set -euo pipefail
cd "$(dirname "$0")/.."
. tools/build.sh
build build/release "bench_Watch content" >/dev/null
folder=build/stages
rm -rf $folder
mkdir -p $folder
export SDL_AUDIODRIVER=dummy
{
    printf '%s 31337\n' Level{01..24}
    printf '%s 1\n' Trolley Plough FireEngine
} | xargs -P4 -L1 sh -c "build/release/bench/bench_Watch \$0 $folder 1 unharmed \$1" >$folder/log

# sheet NAME COLUMNS SIZE TILE...
sheet()
{
    montage -background '#11151c' -fill '#eee8d5' -font Roboto-Bold -pointsize 17 "${@:4}" -tile "$2x" \
        -geometry "$3+3+3" -quality 78 "docs/pictures/$1.jpg"
}
tiles=()
stage=0
while read -r second name; do
    printf -v picture '%s/Level%02d-%s.png' $folder $((++stage)) "$second"
    tiles+=(-label "$stage $name" "$picture")
done <<'END'
037 Dusk Road
009 First Light
057 Lamplight Town
051 The Road Home
060 Toll Bar
012 Market Morning
036 Night Track
033 Open Fields
036 Last Lamps
042 Causeway
066 Eel Weir
092 The Lock
050 Sidings
064 Tunnel
024 Viaduct
014 Bandstand
009 Arcade
031 Gasworks
024 Snow Poles
054 The Plough
011 Whiteout
033 Shore
036 The Huts
096 The Cold Mile
END
sheet stages 4 360x203 "${tiles[@]}"
sheet vehicles 3 480x270 -label "Rail trolley" $folder/Trolley-029.png -label Snowplough $folder/Plough-027.png \
    -label "Fire engine" $folder/FireEngine-030.png
convert $folder/Level22-045.png -quality 84 docs/pictures/shore.jpg
convert $folder/Level16-062.png -quality 84 docs/pictures/bandstand.jpg
