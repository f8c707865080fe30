#!/usr/bin/env bash
# Makes the pictures in docs/pictures/menus anew that bench_MenuPictures takes. Needs ImageMagick.
set -euo pipefail
cd "$(dirname "$0")/.."
. tools/build.sh
build build/release "bench_MenuPictures content" >/dev/null
folder=build/menus
rm -rf $folder
SDL_AUDIODRIVER=dummy build/release/bench/bench_MenuPictures $folder english "" 16to9
palette=(-alpha off -dither FloydSteinberg -define dither:diffusion-amount=70% -colors 220)
while read -r screen file; do
    options=()
    [ "${file##*.}" = png ] && options=("${palette[@]}")
    convert "$folder/$screen.png" -resize 800x450 "${options[@]}" -quality 76 "docs/pictures/menus/$file"
done <<'END'
Ammunition ammunition.png
ArmoryBoosts boosts.jpg
ArmoryCompanionDetails dog.jpg
ArmoryDogs dogs.jpg
ArmoryWeaponDetails weapon.jpg
ArmoryWeaponSelect armory.jpg
ArmoryWeaponZoom weapon-zoom.jpg
ChapterFinaleUnlocked finale-unlocked.png
ChapterUnlockFreeLockboxPopup free-crate.jpg
ChapterUnlocked chapter-unlocked.png
CompanionNameEntryPopup dog-name.jpg
CompanionReveal dog-joins.jpg
CompanionSharePopup dog-share.jpg
Companions companions.png
ConfirmationPopup confirmation.png
Controls controls.png
DailyEndedPopup daily-ended.jpg
DailyLeaderboardPopup daily-board.jpg
DailyMode daily.jpg
DailyModeResults daily-results.jpg
EliteChapterUnlocked elite-unlocked.png
EndingUnlocked ending-unlocked.png
EventDied event-died.jpg
EventDifficultyPopup event-difficulty.jpg
EventEndedPopup event-ended.jpg
EventLeaderboardPopup event-board.jpg
EventNUFPopup event-first.jpg
EventNewBest event-best.jpg
EventOverview event-overview.jpg
EventPrizes event-prizes.jpg
EventSelect event.jpg
EventStageResults event-results.jpg
EventStageSelect event-map.jpg
ExitGamePopup exit.png
Experience experience.png
FlashLightDetails torchlight.jpg
GachaRewards crate.jpg
GenericRewardPopup reward.jpg
Hub hub.png
LanguageSelectPopup language.png
LockboxInfoPopup crate-info.jpg
LootBags bags.jpg
OpenBag bags-open.jpg
OpenCrate crate-open.jpg
PauseMenu pause.png
PopupEventJourneyComplete event-journey.jpg
PopupGFX graphics.png
PopupGeneralMessage message.png
Settings settings.png
SideStorySelect side-stories.jpg
SideStoryUnlock side-story-unlocked.jpg
Skins skins.jpg
StageChallengeResults results.png
StageDetails stage.png
StageSelect map.png
StoryRewardsLadder ladder.png
WeaponBuildPopup weapon-built.jpg
WeaponSharePopup weapon-share.jpg
END
