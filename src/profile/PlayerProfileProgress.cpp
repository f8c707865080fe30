#include "base/Parse.h"
#include "companions/CompanionQueries.h"
#include "content/Definitions.h"
#include "content/StoryChaptersDefinition.h"
#include "content/companions/CompanionDefinition.h"
#include "content/weapons/WeaponDefinition.h"
#include "engine/log/Log.h"
#include "game/GameContext.h"
#include "game/StoryRun.h"
#include "online/GameClock.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "ui/UIManager.h"
#include "utils/Constants.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>
#include <ranges>

namespace
{

bool HasSeenAnEnding(const PlayerProfile& profile)
{
    for (int ending = 1; ending <= Constants::NumEndGameCutscenes; ++ending)
        if (profile.GetValue(ProfileKeys::HasSeenEndGameCutscene(ending)).ToBoolean())
            return true;
    return false;
}

} // namespace

int PlayerProfile::GetLastCompleteChapter() const
{
    const auto incomplete = std::ranges::find(m_chapterProgress, false, &::ChapterProgress::ChapterComplete);
    return static_cast<int>(incomplete - m_chapterProgress.begin());
}

int PlayerProfile::GetCurrentChapterIndex() const
{
    return std::min(GetLastCompleteChapter(), static_cast<int>(m_chapterProgress.size()) - 1);
}

const ChapterProgress& PlayerProfile::GetCurrentChapter() const
{
    return m_chapterProgress.at(static_cast<size_t>(GetCurrentChapterIndex()));
}

bool PlayerProfile::IsFinalCompleted() const
{
    // Earlier versions did not count the last stage. The ending alone may be from a save that another has replaced.
    return std::ranges::all_of(m_chapterProgress, &::ChapterProgress::ChapterComplete) ||
           (HasSeenAnEnding(*this) && StoryStage::Newest(*this) == StoryStage::Final());
}

bool PlayerProfile::IsStageComplete(int chapterIndex, int stageIndex) const
{
    if (chapterIndex < 0 || chapterIndex >= static_cast<int>(m_chapterProgress.size()))
    {
        engine::Log::Error("Invalid chapter index passed to PlayerProfile::IsStageComplete: " +
                           std::to_string(chapterIndex));
        return false;
    }
    return m_chapterProgress[static_cast<size_t>(chapterIndex)].HighestStageCompleted() >= stageIndex;
}

bool PlayerProfile::IsStageComplete(int overallStageIndex) const
{
    for (const ::ChapterProgress& chapter : m_chapterProgress | std::views::take(GetLastCompleteChapter()))
        overallStageIndex -= chapter.HighestStageCompleted() + 1;
    return IsStageComplete(GetCurrentChapterIndex(), overallStageIndex);
}

int PlayerProfile::GetNumStoryStagesCompleted() const
{
    int stages = 0;
    for (const ::ChapterProgress& chapter : m_chapterProgress | std::views::take(GetCurrentChapterIndex() + 1))
        stages += chapter.HighestStageCompleted() + 1;
    return stages;
}

bool PlayerProfile::LatestLevelSelected() const
{
    return GetValue(ProfileKeys::UIChapterIndex).ToInt32() == GetLastCompleteChapter() &&
           GetValue(ProfileKeys::UIStageChapterIndex).ToInt32() == GetCurrentChapter().HighestStageCompleted() + 1;
}

bool PlayerProfile::HasStageInHistory(std::string_view stageIndex) const
{
    const std::string history = GetValue(ProfileKeys::LastStoryStagesPlayed);
    return std::ranges::any_of(history | std::views::split(';'),
                               [&](const auto& stage) { return std::ranges::equal(stage, stageIndex); });
}

bool PlayerProfile::EliteModeUnlocked() const
{
    return std::ranges::any_of(m_chapterProgress, &::ChapterProgress::EliteModeUnlocked);
}

int PlayerProfile::TotalStoryStageChallengesComplete() const
{
    int challenges = 0;
    for (const ::ChapterProgress& chapter : m_chapterProgress)
        challenges += chapter.GetNumChallengesComplete(true);
    return challenges;
}

bool PlayerProfile::HasAnyChallengesToComplete() const
{
    return std::ranges::any_of(m_chapterProgress, [&](const ::ChapterProgress& chapter) {
        return !chapter.AreAllChallengesComplete(&chapter == &m_chapterProgress.back());
    });
}

PlayerProfile::StageChallenges PlayerProfile::GetTotalNumStageChallengesCompleted() const
{
    StageChallenges challenges{.total = -Constants::ChallengesPerStage};
    for (const ::ChapterProgress& chapter : m_chapterProgress)
    {
        challenges.completed += chapter.GetNumStageChallengesComplete(false);
        challenges.eliteCompleted += chapter.GetNumStageChallengesComplete(true);
        challenges.total += Constants::ChallengesPerStage * chapter.ChapterDefinition().NumStages();
    }
    return challenges;
}

int PlayerProfile::GetEndingCutsceneNum() const
{
    return GetEndingCutsceneNum(GetValue(ProfileKeys::UIChapterIndex), GetValue(ProfileKeys::UIStageChapterIndex));
}

int PlayerProfile::GetEndingCutsceneNum(int chapterIndex, int stageIndex) const
{
    const int lastChapter = static_cast<int>(m_chapterProgress.size()) - 1;
    if (lastChapter < 0 || chapterIndex != lastChapter ||
        stageIndex != m_chapterProgress.back().ChapterDefinition().NumStages() - 1)
        return -1;

    bool isEliteComplete = true;
    for (int chapter = 0; chapter <= lastChapter; ++chapter)
    {
        const ::ChapterProgress& progress = m_chapterProgress[static_cast<size_t>(chapter)];
        for (int stage = 0; stage < progress.ChapterDefinition().NumStages(); ++stage)
        {
            if (chapter == chapterIndex && stage == stageIndex)
            {
                engine::Log::Plain(StringUtils::Format("skip chapter {0} stage - {1}", chapter + 1, stage + 1));
                continue;
            }
            for (int challenge = 0; challenge < Constants::ChallengesPerStage; ++challenge)
            {
                if (!progress.IsChallengeComplete(stage, challenge, false))
                {
                    engine::Log::Plain(StringUtils::Format("Normal - chapter {0} stage - {1} is Missing challenge {2}",
                                                           chapter + 1, stage + 1, challenge + 1));
                    return 1;
                }
                if (!progress.IsChallengeComplete(stage, challenge, true))
                {
                    engine::Log::Plain(
                        StringUtils::Format("Elite - chapter {0} stage - {1} is Missing Elite challenge {2}",
                                            chapter + 1, stage + 1, challenge + 1));
                    isEliteComplete = false;
                }
            }
        }
    }
    if (!isEliteComplete)
        return 2;
    engine::Log::Plain("All Elite Stages Completed");
    return 3;
}

void PlayerProfile::UpdateUnlockedWeapons()
{
    for (const auto& weapon : Utils::GetWeaponList({.equippableOnly = true}))
    {
        const std::string key = ProfileKeys::WeaponLevel(weapon->m_weaponIndex);
        const int level = Utils::GetWeaponCurrentLevel(weapon->m_weaponIndex, false, *this);
        if (level > Constants::WeaponLevelLocked)
            continue;
        const ProgressionCondition* criteria = weapon->GetWeaponLevel(0).UnlockCriteria();
        if (criteria && criteria->IsComplete())
            SetValue(key,
                     weapon->m_initialOwnState == WeaponInitialOwnState::OWNED ? 0 : Constants::WeaponLevelUnlocked);
        else if (level == Constants::WeaponLevelUndiscovered)
            SetValue(key, Constants::WeaponLevelLocked);
    }
    if (const auto game = GameContext::Instance(); game && game->UIManager)
        game->UIManager->RefreshFrame();
}

int PlayerProfile::GetCompanionLevel(int companionIndex) const
{
    const std::string key = ProfileKeys::CompanionLevel(companionIndex);
    // Companions that only levels bring have none.
    return m_defaultValues.Find(key) ? GetValue(key).ToInt32() : Constants::CompanionLevelLocked;
}

void PlayerProfile::SetCompanionLevel(int companionIndex, int newLevel, bool allowReversal)
{
    const CompanionDefinition* companion = Utils::GetCompanionDefinition(companionIndex);
    if (!companion)
        return;
    if (!allowReversal)
        newLevel = std::max(newLevel, GetCompanionLevel(companionIndex));
    SetValue(ProfileKeys::CompanionLevel(companionIndex), std::min(newLevel, companion->NumCompanionLevels() - 1));
}

bool PlayerProfile::CompanionsUnlocked() const
{
    return GetValue(ProfileKeys::CompanionsUnlocked);
}

void PlayerProfile::UnlockCompanions()
{
    SetValue(ProfileKeys::CompanionsUnlocked, true);
    Flush();
}

bool PlayerProfile::CompanionsBuilt() const
{
    return std::ranges::any_of(Utils::GetCompanionList(), [this](const auto& companion) {
        return GetCompanionLevel(companion->m_companionIndex) >= 0;
    });
}

namespace
{

/// Empty for a side story without a reward of its own.
std::string_view SideStoryRewardKey(std::string_view eventName)
{
    if (eventName == "EVENTS_MAJOR_TITLE_WRAITHBANE")
        return ProfileKeys::WBRewardsCollected;
    if (eventName == "EVENTS_MAJOR_TITLE_VEXIL")
        return ProfileKeys::VEXILRewardsCollected;
    if (eventName == "EVENTS_MAJOR_TITLE_BITTEN")
        return ProfileKeys::LegacyRewardsCollected;
    return {};
}

} // namespace

bool PlayerProfile::GetSideStoryRewardCollected(std::string_view eventName) const
{
    const std::string_view key = SideStoryRewardKey(eventName);
    return !key.empty() && GetValue(key);
}

void PlayerProfile::SetSideStoryRewardCollected(std::string_view eventName, bool collected)
{
    if (const std::string_view key = SideStoryRewardKey(eventName); !key.empty())
        SetValue(key, collected);
}

base::TimeSpan PlayerProfile::GetTimeSinceExternalPromoSeen(std::string_view profileKey) const
{
    int seenAt = -1;
    if (!base::TryParse(GetValue(profileKey).ToString(), seenAt) || seenAt == -1)
        return base::TimeSpan::MaxValue();
    return Utils::GetServerTime() - Utils::EpochTimeToUTCTime(seenAt);
}
