#pragma once

#include "content/bundles/ResourcesObject.h"
#include "tutorial/NUFStepBase.h"

#include <string>

/// The dog joins at the end of the third stage, and the player names it before the run is left.
///
/// All that happens in this run is stored together with the dog, or when the player leaves without it: nobody has won
/// the stage and has no dog.
class NUFStepUnlockCompanion : public NUFStepBase
{
    ENGINE_TYPE(NUFStepUnlockCompanion, NUFStepBase)

public:
    NUFStep GetNUFStep() const override { return NUFStep::UnlockCompanion; }
    void Init(NUFManager& nufManager, PlayerProfile& playerProfile) override;
    void Cleanup() override;
    /// The dog still comes, but nobody is asked for its name.
    void SkipStep(NUFManager& nufManager, PlayerProfile& playerProfile, bool suppressIncrement) override;

    /// The player confirmed it. By now another step is running.
    void OnCompanionNameSet(const std::string& name);

protected:
    void OnPhaseChangeEnd(std::string_view phase, bool booting, std::string_view newScene) override;
    void OnScreenOrPopupEnter(std::string_view screenName) override;

private:
    bool IsOnStage() const;
    void PointBackToTheStory(bool active);
    void OnPhaseChangeBegin(std::string_view phase, bool booting, std::string_view newScene);
    void OnRunCompleted();
    void OnRunOver(bool won);
    engine::Routine AskForName();
    engine::Routine CloseNameEntry();
    void UnlockCompanion();
    void HoldProfileWrites(bool hold);

    int m_stageIndex = 2; // of the story, from 0
    int m_dogIndex = 0;
    ResourcesObject m_dogIntroCutsceneContainer; // in place of the stage's last scene
    float m_timeToShowNameEntryPopup = 5.0f;     // seconds after the player arrived

    bool m_hasRun = false; // any level, since this step began
    bool m_runCompleted = false;
    bool m_skippingNonCrucialSteps = false;
    bool m_holdsProfileWrites = false;
    engine::RoutineHandle m_nameEntry;
};
