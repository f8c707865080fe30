/*
 * Keeps the stars of a chapter as bit masks, one per stage for normal and one for elite
 * challenges, and counts, tests and stores them. Setting a star does not open the elite mode by
 * itself; CheckEliteModeUnlocked has to be called after it. GetDictionaryDescription and
 * LoadFromProfile use the same keys, so they must change together. The elite flag is not stored,
 * but worked out from the stars on loading.
 */
#include "liveops/ChapterProgress.h"

#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "utils/Constants.h"

#include <algorithm>
#include <bit>
#include <utility>

namespace
{

constexpr int FinalChapterIndex = 6; // whose last stage ends the story and has no challenges

// One bit for each challenge: with five, (1 << 5) - 1 is 31, binary 11111.
constexpr int32_t AllChallenges = (1 << Constants::ChallengesPerStage) - 1;

} // namespace

ChapterProgress::ChapterProgress(::ChapterDefinition chapter, int chapterIndex)
    : m_chapterDefinition(std::move(chapter)), m_chapterIndex(chapterIndex)
{}

bool ChapterProgress::IsChallengeComplete(int stage, int challenge, bool elite) const
{
    // The shift comes before the &: in mask 5, binary 101, challenge 2 gives 1 and challenge 1
    // gives 0. A stage outside the array, negative ones too, throws in at(); the challenge is not
    // checked.
    return (Masks(elite).at(static_cast<size_t>(stage)) >> challenge & 1) != 0;
}

void ChapterProgress::SetChallengeComplete(int stage, int challenge, bool elite)
{
    (elite ? m_eliteChallengesCompleted : m_challengesCompleted).at(static_cast<size_t>(stage)) |= 1 << challenge;
}

int ChapterProgress::GetNumStageChallengesComplete(bool elite) const
{
    int count = 0;
    // Bits above the known challenges do not count: 37, binary 100101, becomes 5 and adds two
    // stars.
    for (const int32_t mask : Masks(elite))
        count += std::popcount(static_cast<uint32_t>(mask & AllChallenges));
    return count;
}

int ChapterProgress::GetNumChallengesComplete(bool includeElite) const
{
    return GetNumStageChallengesComplete(false) + (includeElite ? GetNumStageChallengesComplete(true) : 0);
}

// A star must be in both masks: 31 normal and 15 elite leave 15, so the stage is not done. Stages
// with node -1 are passed over, and a chapter without nodes counts as complete.
bool ChapterProgress::AreAllChallengesComplete(bool excludeFinal) const
{
    const std::vector<int>& nodes = m_chapterDefinition.m_stageNodeIndices;
    const size_t stages = nodes.size() - (excludeFinal && !nodes.empty() ? 1 : 0);
    for (size_t stage = 0; stage < stages; ++stage)
        if (nodes[stage] != -1 &&
            (m_challengesCompleted.at(stage) & m_eliteChallengesCompleted.at(stage) & AllChallenges) != AllChallenges)
            return false;
    return true;
}

int ChapterProgress::StarsForEliteMode() const
{
    // With five challenges, ten stages need 50 stars, but only 45 in the final chapter.
    const int stages = m_chapterDefinition.NumStages() - (m_chapterIndex == FinalChapterIndex ? 1 : 0);
    return Constants::ChallengesPerStage * stages;
}

void ChapterProgress::CheckEliteModeUnlocked()
{
    if (GetNumStageChallengesComplete(false) >= StarsForEliteMode())
        m_eliteEnabled = true;
}

// True only when the stars earned last crossed the threshold. If it is 50, then 51 stars with 2
// earned came from 49 and opened it; 53 with 2 came from 51 and did not.
bool ChapterProgress::DidUnlockEliteMode(int starsEarned) const
{
    const int stars = GetNumChallengesComplete(true);
    return stars >= StarsForEliteMode() && stars - starsEarned < StarsForEliteMode();
}

base::OrderedMap<std::string, float> ChapterProgress::GetDictionaryDescription() const
{
    base::OrderedMap<std::string, float> description;
    description.Set(ProfileKeys::HighestStageCompleted(m_chapterIndex), static_cast<float>(m_highestStageCompleted));
    for (int stage = 0; stage < MaxStagesPerChapter; ++stage)
    {
        const auto index = static_cast<size_t>(stage);
        description.Set(ProfileKeys::ChapterStageChallenges(m_chapterIndex, stage),
                        static_cast<float>(m_challengesCompleted[index]));
        description.Set(ProfileKeys::ChapterStageEliteChallenges(m_chapterIndex, stage),
                        static_cast<float>(m_eliteChallengesCompleted[index]));
    }
    return description;
}

void ChapterProgress::SaveToProfile(PlayerProfile& profile) const
{
    for (const auto& [key, value] : GetDictionaryDescription())
        profile.SetValue(key, value);
}

// The masks must be read first, as the elite check and the repair at the end both rest on them.
// The repair only raises the number: a saved 2 with a first star on stage 5 becomes 5, even if
// stages 3 and 4 have none.
void ChapterProgress::LoadFromProfile(const PlayerProfile& profile)
{
    m_highestStageCompleted = profile.GetValue(ProfileKeys::HighestStageCompleted(m_chapterIndex));
    for (int stage = 0; stage < MaxStagesPerChapter; ++stage)
    {
        const auto index = static_cast<size_t>(stage);
        m_challengesCompleted[index] = profile.GetValue(ProfileKeys::ChapterStageChallenges(m_chapterIndex, stage));
        m_eliteChallengesCompleted[index] =
            profile.GetValue(ProfileKeys::ChapterStageEliteChallenges(m_chapterIndex, stage));
    }
    m_eliteEnabled = false; // the save may be another one, with fewer stars
    CheckEliteModeUnlocked();

    // A stage's first star proves that it was completed, even where a save lost its number.
    for (int stage = std::max(m_highestStageCompleted + 1, 0); stage < MaxStagesPerChapter; ++stage)
        if (IsChallengeComplete(stage, 0, false))
            m_highestStageCompleted = stage;
}
