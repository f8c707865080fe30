#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "profile/PlayerProfile.h"
#include "tutorial/LessonWatch.h"
#include "tutorial/NUFFunnelStep.h"
#include "tutorial/NUFStep.h"

#include <vector>

class DeepLinkNotificationsManager;
class NUFContextualStepBase;
class NUFRemoteOverride;
class NUFStepBase;

/// Leads new players through their first runs and the game's features, one step after the other; the save remembers the
/// step. Beside it wait single hints, each for its own moment.
///
/// Steps and hints lie on the template "Prefabs/NUFManager". A step that is done calls IncrementNUFStep.
class NUFManager : public engine::Component
{
    ENGINE_TYPE(NUFManager, engine::Component)

public:
    /// Of the tutorial that a saved step belongs to.
    static constexpr int NUFVersion = 2;

    /// The step and the hints have begun, also anew.
    static inline engine::Event<> Initialised;
    // For analytics
    static inline engine::Event<NUFStep> NUFStepTriggered;
    static inline engine::Event<NUFFunnelStep> NUFFunnelStepTriggered;

    /// Once all it leads through is there.
    void Initialise() { Restart(); }
    /// After the profile was replaced.
    void Restart();
    /// Until then, nothing of it happens.
    void Stop();
    /// A lesson has locked the player in. Until the next start of the game, lessons close nothing any more.
    bool OnlyPoints() const { return m_onlyPoints; }
    /// Whether the save is that of a player who has yet to play the first stage.
    bool BeginsWithFirstRun() const;

    /// The running step is done.
    void IncrementNUFStep();
    /// For developers: forgets which group of a test the player was put into. No test runs.
    static void ClearTutorialManagerCache() {}
    /// The save alone: this counts from the next start on.
    void SetProfileNUFStep(NUFStep step);
    NUFStep CurrentNUFStep() const;
    NUFStepBase* CurrentStep() const { return m_currentStep.get(); } // none: the tutorial is over
    const std::vector<engine::Ref<NUFContextualStepBase>>& ContextualNUFSteps() const { return m_contextualNUFSteps; }
    const NUFRemoteOverride& RemoteOverrides() const { return *m_remoteOverrides; }
    bool IsDeepLinkingReady() const { return CurrentNUFStep() > NUFStep::UnlockEventMode; }
    void TriggerNUFFunnelEvent(NUFFunnelStep step) { NUFFunnelStepTriggered.Raise(step); }

    /// The story map's sequence waits while a step sets this.
    bool CurrentStepLocksScreen = false;

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    void LetPlayerOut();
    void OnPhaseChangeBegin(std::string_view phase, bool booting, std::string_view newScene);
    void AddProfileDefaults(PlayerProfile::Values& defaults);
    void OnBeginDeepLink(DeepLinkNotificationsManager& links);
    void EndHints();
    engine::Routine InitCoroutine();
    void InitNUFStep(int number);
    void OnNUFStepChanged();
    void FixBrokenNUFState();

    std::vector<engine::Ref<NUFStepBase>> m_nufSteps; // by their numbers; an empty one is passed over
    engine::Ref<NUFRemoteOverride> m_remoteOverrides;

    std::vector<engine::Ref<NUFContextualStepBase>> m_contextualNUFSteps;
    engine::Ref<PlayerProfile> m_playerProfile;
    engine::Ref<NUFStepBase> m_currentStep;
    engine::RoutineHandle m_initRoutine;
    LessonWatch m_lessonWatch;
    bool m_onlyPoints = false;
};
