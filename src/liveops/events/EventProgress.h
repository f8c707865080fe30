#pragma once

#include "content/weapons/AmmoType.h"
#include "engine/events/Event.h"
#include "engine/routines/Routine.h"
#include "liveops/EventTrackType.h"
#include "liveops/events/EventDefinition.h"

#include <map>
#include <memory>
#include <span>
#include <vector>

namespace engine
{
class SceneObject;
}
class CompanionDefinition;
class WeaponBehaviour;
class WeaponDefinition;
class ZombieBehaviour;

/// How far the player is in the event of one track. An event is played as a journey: its stages in order, one run each,
/// with the points adding up; the best journey is ranked. Nearly all of this lies in the profile.
class EventProgress
{
public:
    enum class RunState : int32_t
    {
        HasntRun,
        Lived,
        Died,
    };
    /// What a kill is worth more for the way it was made.
    struct Bonus
    {
        float multiplier = 1.0f;
        int challengeIndex = -1; // −1: no challenge fits
    };

    explicit EventProgress(EventTrackType track) : m_trackType(track) {}

    // The event

    /// One that the player has not met before: the last one pays what it owes, and is forgotten.
    void StartEvent(std::shared_ptr<const EventDefinition> event);
    /// The one that the profile is about.
    void LoadEvent(std::shared_ptr<const EventDefinition> event);
    base::DateTime GetEventEndTime() const;

    // The journey

    /// The stage to play next; −1 without a journey, the number of stages when it is complete.
    int CurrentStage() const;
    bool JourneyInProgress() const { return CurrentStage() >= 0; }
    bool JourneyComplete() const { return m_eventDef && CurrentStage() >= m_eventDef->GetNumStages(); }
    /// None without a journey. After a run it stays the stage that was run, until the results are shown.
    const EventStageDefinition* EventStageDef() const;
    int GetNextStagePoints() const;
    /// Gives the submission of the best score, if one began.
    engine::RoutineHandle StartJourney();
    /// Ends the journey. The best one, and what was won, stay.
    void RestartEvent();
    /// After a death: the same stage again.
    void Revive();
    bool CanRevive(int /*maxRevives*/) const { return true; }
    bool ShouldShowForceEquipNUF() const;
    static inline engine::Event<> OnStartJourney;

    // A run

    void StartRun();
    /// Listens to the kills of the level.
    void OnLevelLoaded();
    void FinishedRun();
    /// Also when a struggle begins, so that closing the game is no way out of it.
    void PlayerDied();
    void OnResultsScreenEnter();
    bool DidPlayerDie() const { return LastRunResult() == RunState::Died; }
    bool DidPlayerLive() const { return LastRunResult() == RunState::Lived; }
    int LastRunPoints() const { return m_lastRunPoints; }

    // Points. Those of a run are under ProfileKeys::EventRun….

    int JourneyPoints() const;
    int JourneyKills() const;
    int BestJourneyPoints() const;
    int CompletedJourneyPoints() const;
    void UpdateJourneyCompleteScore();
    void CheckForScoreSubmissionRetry();
    /// The backend has taken it.
    void OnScoreSubmitted(int score);
    /// The backend's code, whichever track it was about; 0 for none.
    int LastScoreSubmissionError() const;
    void SetLastScoreSubmissionError(int code);

    // The ladder; without one its numbers are 0.

    bool HasPrizeLadderDef() const { return m_eventDef && m_eventDef->PrizeLadderDef(); }
    int TotalPoints() const;
    int LastPointsProcessed() const;
    int LastBestPointsProcessed() const;
    /// Whether the journey has passed a rung that the player has not seen it pass.
    bool ShouldShowPointsUpdate() const;
    /// Gives the prizes of the rungs that no journey had reached before.
    void ProcessPoints();

    // Crates and tiers

    int MilestoneCratesOpened() const;
    bool IsMilestoneCrateAvailable() const;
    void OpenNextMilestoneCrate();
    void OpenMilestoneCrateFromStage(const EventStageDefinition& stage);
    int CurrentDifficulty() const;
    /// The tiers that are complete.
    std::vector<int> DifficultyCratesOpened() const;
    void SetDifficultyCratesOpened(const std::vector<int>& tiers);
    bool DifficultyComplete(int tier) const;
    void MarkDifficultyComplete();

    // Challenges: those of the event come before those of the stage.

    Bonus GetMultiplierForWeapon(const WeaponDefinition& weapon) const;
    Bonus GetMultiplierForAmmo(AmmoType ammo) const;
    Bonus GetMultiplierForCompanion(const CompanionDefinition& companion) const;
    /// In whole numbers, by weapon index.
    std::map<int, int> GetWeaponMultiplierDictionary(std::span<const WeaponDefinition* const> weapons) const;
    // None where there is no such challenge.
    const EventChallenge* GetWeaponChallenge(int number) const;
    const EventChallenge* GetCompanionChallenge() const;
    const EventChallenge* GetAmmoChallenge() const;

    // Kills

    void OnZombieKilled(const engine::SceneObject& zombie, const WeaponBehaviour* weapon);
    void OnZombieKilledByCompanion(const engine::SceneObject& zombie, const CompanionDefinition& companion);
    void OnZombieKilledBySquad(const ZombieBehaviour& zombie);
    void OnShankUsed(const engine::SceneObject& zombie);

    int m_currentRank = -1;

private:
    RunState LastRunResult() const;
    void SetLastRunResult(RunState result);
    void PayForLastEvent();
    void UpdateHighScoreOnLeaderboard();
    void RetryWhenOnline();
    /// The stages behind the player that bring a crate.
    std::vector<const EventStageDefinition*> PassedMilestones() const;

    int BasePoints(const ZombieBehaviour& zombie) const;
    void ScoreAmmo(const WeaponBehaviour& weapon, int basePoints);
    /// Those of the event, then those of the stage.
    std::vector<const std::vector<EventChallenge>*> ChallengeLists() const;
    template <typename Fits>
    Bonus FindBonus(Fits fits) const;
    const EventChallenge* FindChallenge(EventChallenge::EventChallengeType type) const;

    EventTrackType m_trackType;
    std::shared_ptr<const EventDefinition> m_eventDef;
    mutable std::shared_ptr<const EventStageDefinition> m_eventStageDef;
    int m_lastRunPoints = 0;
    engine::Subscription m_networkReturn;
};
