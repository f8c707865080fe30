#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "profile/GameMode.h"

#include <memory>
#include <span>
#include <vector>

class Challenge;
class ChallengeDefinition;
class ChallengeDefinitions;
class ChallengeRewardDefinition;
class ChapterProgress;
class GameModeManager;
class PlayerAttack;
class PlayerCollisionHandler;
class PlayerDeath;
class PlayerMovement;
class PlayerProfile;
class PlayerStats;
class UIHUD;
class WeaponCrateManager;

/// The challenges of one run: those of the stage that give a star each, or today's goals of the daily mode. Events have
/// none. Shows them on the display while the run goes on, and writes down and pays out what was achieved when it is
/// over. Stars need a run that was survived; goals do not.
class ChallengeManager : public engine::Component
{
    ENGINE_TYPE(ChallengeManager, engine::Component)

public:
    /// By the place of the challenge on the stage's list. Those without an entry were done before, or there is none.
    using Challenges = std::vector<std::unique_ptr<Challenge>>;

    ChallengeManager();
    ~ChallengeManager() override;

    /// A star was earned: the stage within its chapter, and whether it was an elite one.
    static inline engine::Event<int, bool> OnStageChallengeCompleted;

    /// When the level is there, before the run begins.
    void Init();
    /// Told by the challenge, for the first time in the run.
    void OnChallengeCompleted(const Challenge& challenge);
    /// Only the first call finds challenges to judge.
    void OnRunOver(bool playerSurvived);

    const Challenges& CurrentChallenges() const { return m_currentChallenges; }
    /// In this run so far.
    int GetNumOfChallengesComplete() const;
    ::PlayerStats* PlayerStats() const { return m_playerStats.get(); }

    // For the developer menus

    /// Gives the star of this slot at once; −1 for those of all. In the daily mode it reaches the next goal.
    void DebugCompleteChallenge(int index);
    void DebugCompleteDailyChallenge();

protected:
    void OnUpdate() override;

private:
    // Before the run
    void InitStoryModeChallenges();
    void InitChallenges(std::span<const int> challengeIds);
    void InitDailyModeChallenges();
    void AddChallenge(ChallengeDefinition& definition);
    /// One that asks for nothing is complete from the start.
    void JudgeNewChallenges();

    // The end
    void OnRunCompleted() { OnRunOver(true); }
    /// Whether it earned a star.
    bool RecordResult(Challenge& challenge, int slot, bool playerSurvived) const;
    /// For the map, which tells of it, perhaps only after the next start of the game.
    void NoteWhatStarsOpened() const;

    // Daily goals
    int GoalsReached() const;
    void ShowFirstGoal(const ChallengeDefinition& goal) const;
    void ShowNextGoal(const Challenge& reached) const;
    void RewardGoal() const;

    ChapterProgress& Chapter() const;

    // Wired by the scene
    engine::Ref<ChallengeDefinitions> m_challengeDefinitions;
    engine::Ref<ChallengeRewardDefinition> m_challengeRewardDefinition;
    engine::Ref<GameModeManager> m_gameModeManager;
    engine::Ref<PlayerDeath> m_playerDeath;
    engine::Ref<PlayerAttack> m_playerAttack;
    engine::Ref<PlayerMovement> m_playerMovement;
    engine::Ref<PlayerCollisionHandler> m_playerCollisionHandler;
    engine::Ref<WeaponCrateManager> m_weaponCrateManager;
    engine::Ref<UIHUD> m_hud;
    engine::Ref<::PlayerStats> m_playerStats;

    // This run
    engine::Ref<PlayerProfile> m_playerProfile;
    Challenges m_currentChallenges;
    GameMode m_currentMode = GameMode::Story;
    bool m_eliteMode = false;
    int m_stageIndex = 0; // within its chapter
    int m_debugChallengesComplete = 0;
};
