#!/usr/bin/env bash
# Makes docs/pictures/tutorial.jpg, tutorial-devices.jpg and tips.jpg anew, from what bench_Tutorial and bench_Tips
# take. Needs ImageMagick.
set -euo pipefail
cd "$(dirname "$0")/.."
. tools/build.sh
build build/release "bench_Tutorial bench_Tips content" >/dev/null
folder=build/tutorial
rm -rf $folder
mkdir -p $folder
export SDL_AUDIODRIVER=dummy
tips=(ZombieHit ZombieMultipleHit Knife MountedGun HoldToFire SwitchFireMode Bayonet WolfPack Dreadhounds Gloomer
    Ladder Ammunition Upgrade UpgradeWeapon Skins Skin Daily SideStories Events)
{
    echo Tutorial $folder/keys UnlockEventMode
    echo Tutorial $folder/touch PlaySecondStage PlayFirstStage touch
    echo Tutorial $folder/gamepad PlaySecondStage PlayFirstStage gamepad
    printf "Tips $folder/tips %s\n" "${tips[@]}"
} | xargs -P4 -I{} sh -c "build/release/bench/bench_{}" >$folder/log

# sheet NAME COLUMNS SIZE PICTURE...
sheet()
{
    montage -background '#11151c' "${@:4}" -tile "$2x" -geometry "$3+3+3" -quality 78 "docs/pictures/$1.jpg"
}
# Without the tips that came up on the way, and the naming of the dog, which begins the other sheet.
sheet tutorial 4 400x225 $folder/keys/{01,02,03,06,07,08,09,10,12,13,14,15,16,17,19,20,21,22,24,25,26,28,29,30}.png
sheet tutorial-devices 3 480x270 $folder/touch/{01,02,16}.png $folder/gamepad/{01,02,17}.png
tips=("${tips[@]/#/$folder/tips/}")
sheet tips 4 400x225 $folder/keys/27.png "${tips[@]/%/.png}"
