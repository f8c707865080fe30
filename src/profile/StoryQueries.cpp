/*
 * Answers from the saved chapter progress whether stages or stars are left, and lets developer
 * menus award a star to the stage selected in the profile.
 */
#include "profile/StoryQueries.h"

#include "game/GameContext.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"

#include <algorithm>

bool Utils::GetCurrentChapterStagesIncomplete(bool includeFinal)
{
    const ChapterProgress& chapter = GameContext::Instance()->PlayerProfile->GetCurrentChapter();
    // With 10 stages the highest completed one must be below 9, or below 8 when the final stage is
    // left out.
    return chapter.HighestStageCompleted() < chapter.ChapterDefinition().NumStages() - (includeFinal ? 1 : 2);
}

bool Utils::HasIncompletedStageChallenges(bool elite)
{
    const auto& chapters = GameContext::Instance()->PlayerProfile->ChapterProgress();
    return std::ranges::any_of(chapters, [&](const ChapterProgress& chapter) {
        // The last chapter is recognised by its address, so the lambda must take chapters by
        // reference; a copy would never match.
        return elite ? !chapter.AreAllChallengesComplete(&chapter == &chapters.back()) : !chapter.EliteModeUnlocked();
    });
}

void Utils::DebugCompleteStageChallengeInMenu(int challengeIndex, bool eliteMode)
{
    PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    const int chapter = profile.GetValue(ProfileKeys::UIChapterIndex);
    const int stage = profile.GetValue(ProfileKeys::UIStageChapterIndex);
    // An index outside the chapter list makes at() throw before anything is written.
    profile.ChapterProgress().at(static_cast<size_t>(chapter)).SetChallengeComplete(stage, challengeIndex, eliteMode);
    profile.Flush();
}
