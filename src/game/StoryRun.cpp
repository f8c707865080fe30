/*
 * Finds stages in the story's chapters and writes a chosen one into the profile for the run to
 * read. A StoryStage counts chapter and stage from 0, the stage within its chapter.
 * HandOverStoryRun sets up a whole run: it calls ChooseStoryStage, which resets the old setup
 * first, then picks weapons, adds the remaining values and flushes the profile.
 */
#include "game/StoryRun.h"

#include "content/AssetNames.h"
#include "content/Definitions.h"
#include "content/StoryChaptersDefinition.h"
#include "content/weapons/WeaponDefinition.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "utils/Constants.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>

namespace
{

constexpr std::string_view FirstWeapon = "Pistol01"; // which the first run gives

/// Two of those that the player built.
void TakeWeapons(PlayerProfile& profile)
{
    int slot = 0;
    // Takes the first built weapons in list order, leaving out the unarmed one; a level of 0
    // already counts as built. slot moves on only when a weapon is taken, so the slots fill
    // without gaps.
    for (const auto& weapon : Utils::GetWeaponList())
        if (slot < Constants::NumWeaponSlots && weapon->m_weaponIndex != Constants::UnarmedWeaponIndex &&
            profile.GetValue(ProfileKeys::WeaponLevel(weapon->m_weaponIndex)).ToInt32() >= 0)
            profile.SetValue(ProfileKeys::RunWeaponSlotContents(slot++), weapon->Name());
    // Nothing was built, so the run still gets a weapon.
    if (slot == 0)
        profile.SetValue(ProfileKeys::RunWeaponSlotContents(0), std::string(FirstWeapon));
}

} // namespace

std::optional<StoryStage> StoryStage::OfLevel(std::string_view level)
{
    const auto& chapters = Utils::GetStoryChaptersDefinition()->m_chapters;
    for (size_t chapter = 0; chapter < chapters.size(); ++chapter)
    {
        const auto& stages = chapters[chapter].m_stageNames;
        const auto found = std::ranges::find(stages, level);
        if (found != stages.end())
            return StoryStage{static_cast<int>(chapter), static_cast<int>(found - stages.begin())};
    }
    return std::nullopt;
}

StoryStage StoryStage::Newest(const PlayerProfile& profile)
{
    const int chapter = profile.GetCurrentChapterIndex();
    const ChapterProgress& progress = profile.GetCurrentChapter();
    // The stage after the highest completed, but not past the chapter's last. Of 10 stages with 3
    // as the highest completed it gives 4; with 9 it stays at 9.
    return {chapter, std::min(progress.HighestStageCompleted() + 1, progress.ChapterDefinition().NumStages() - 1)};
}

StoryStage StoryStage::Final()
{
    const auto& chapters = Utils::GetStoryChaptersDefinition()->m_chapters;
    // Needs at least one chapter; back() has no meaning on an empty list.
    return {static_cast<int>(chapters.size()) - 1, chapters.back().NumStages() - 1};
}

int StoryStage::IndexInStory() const
{
    const auto& chapters = Utils::GetStoryChaptersDefinition()->m_chapters;
    // Adds the stages of all earlier chapters. After chapters of 10 and 12 stages, stage 3 of
    // chapter 2 is 3 + 10 + 12 = 25.
    int index = stage;
    for (int earlier = 0; earlier < chapter; ++earlier)
        index += chapters.at(static_cast<size_t>(earlier)).NumStages();
    return index;
}

std::string ChapterTitleKey(int chapter)
{
    // Keys count from 1 and have at least two digits: chapter 0 gives STAGE_TITLE_01, chapter 9
    // gives STAGE_TITLE_10.
    return StringUtils::Format("STAGE_TITLE_{0:00}", chapter + 1);
}

void ChooseStoryStage(PlayerProfile& profile, const StoryStage& stage, const std::string& level, bool isNewest,
                      bool elite)
{
    // Must come before the values below, or it could undo them.
    profile.ResetLevelSetupValues();
    profile.SetValue(ProfileKeys::RunPlayingNewestLevel, isNewest);
    profile.SetValue(ProfileKeys::RunLevelSelected, level);
    profile.SetValue(ProfileKeys::RunLevelHeaderSelected, level + Constants::LevelHeaderDefaultPostfix);
    profile.SetValue(ProfileKeys::UIChapterIndex, stage.chapter);
    profile.SetValue(ProfileKeys::UIStageChapterIndex, stage.stage);
    profile.SetValue(ProfileKeys::RunStageIndex, stage.IndexInStory());
    profile.SetValue(ProfileKeys::RunPlayingEliteMode, elite);
}

void HandOverStoryRun(PlayerProfile& profile, const StoryStage& stage)
{
    // Neither index is checked here, so the stage must exist, as one from OfLevel does.
    const ChapterProgress& progress = profile.ChapterProgress()[static_cast<size_t>(stage.chapter)];
    const std::string& level = progress.ChapterDefinition().m_stageNames[static_cast<size_t>(stage.stage)];
    // With 3 as the highest completed, stage 4 is the newest and stage 2 a replay. In a finished
    // chapter each stage is a replay, even the last one, which Newest gives.
    const bool isNewest = stage.stage == progress.HighestStageCompleted() + 1;
    ChooseStoryStage(profile, stage, level, isNewest, false);
    TakeWeapons(profile);
    profile.SetValue(ProfileKeys::RunChapterIndex, stage.chapter);
    profile.SetValue(ProfileKeys::RunStageChapterIndex, stage.stage);
    profile.SetValue(ProfileKeys::RunShowIntroCutscene, false);
    profile.SetValue(ProfileKeys::RunReplayingStage, !isNewest);
    // Comes last, so that the whole setup is in the profile when it is flushed.
    profile.Flush();
}
