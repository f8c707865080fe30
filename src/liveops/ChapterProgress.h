#pragma once

#include "base/OrderedMap.h"
#include "content/StoryChaptersDefinition.h"

#include <array>
#include <cstdint>
#include <string>

class PlayerProfile;

/// How far the player is in one chapter of the story, and which stars the stages gave. Each stage has five challenges,
/// once normal and once elite; each one done is a star. Chapters, stages and challenges count from 0.
class ChapterProgress
{
public:
    static constexpr int MaxStagesPerChapter = 10;

    ChapterProgress(::ChapterDefinition chapter, int chapterIndex);

    const ::ChapterDefinition& ChapterDefinition() const { return m_chapterDefinition; }
    /// −1 before the first stage.
    int HighestStageCompleted() const { return m_highestStageCompleted; }
    void SetHighestStageCompleted(int stage) { m_highestStageCompleted = stage; }
    bool ChapterComplete() const { return m_highestStageCompleted >= m_chapterDefinition.NumStages() - 1; }

    bool IsChallengeComplete(int stage, int challenge, bool elite) const;
    void SetChallengeComplete(int stage, int challenge, bool elite);
    int GetNumStageChallengesComplete(bool elite) const;
    int GetNumChallengesComplete(bool includeElite) const;
    /// Normal and elite ones of all stages that are on the map. The last of them can be left out.
    bool AreAllChallengesComplete(bool excludeFinal) const;

    /// The elite mode opens with the last normal star, and stays open.
    bool EliteModeUnlocked() const { return m_eliteEnabled; }
    void CheckEliteModeUnlocked();
    /// Whether the stars earned last, which are counted already, opened it.
    bool DidUnlockEliteMode(int starsEarned) const;

    /// What the profile keeps of it, by key.
    base::OrderedMap<std::string, float> GetDictionaryDescription() const;
    void SaveToProfile(PlayerProfile& profile) const;
    void LoadFromProfile(const PlayerProfile& profile);

private:
    /// Of each stage: bit 0 is its first challenge.
    using ChallengeMasks = std::array<int32_t, MaxStagesPerChapter>;

    const ChallengeMasks& Masks(bool elite) const { return elite ? m_eliteChallengesCompleted : m_challengesCompleted; }
    int StarsForEliteMode() const;

    ::ChapterDefinition m_chapterDefinition;
    int m_chapterIndex;
    int m_highestStageCompleted = -1;
    bool m_eliteEnabled = false;
    ChallengeMasks m_challengesCompleted{};
    ChallengeMasks m_eliteChallengesCompleted{};
};
