/*
 * Declares a step that sends funnel events around one story stage, driven by phase changes and the
 * end of a run, and that advances on a popup.
 */
#pragma once

#include "tutorial/NUFStepBase.h"

/// The tutorial rests until a new chapter opens.
class NUFStepBlueprintsInfo : public NUFStepBase
{
    ENGINE_TYPE_PLAIN(NUFStepBlueprintsInfo, NUFStepBase)

public:
    NUFStep GetNUFStep() const override { return NUFStep::BlueprintsInfo; }
    void Init(NUFManager& nufManager, PlayerProfile& playerProfile) override;
    void Cleanup() override;

protected:
    void OnPhaseChangeEnd(std::string_view phase, bool booting, std::string_view newScene) override;
    void OnScreenOrPopupEnter(std::string_view screenName) override;

private:
    /// The last of the first chapter.
    bool IsRightStage() const;
    void OnPhaseChangeBegin(std::string_view phase, bool booting, std::string_view newScene);
    void OnRunCompleted();

    // Carries the result of the run from OnRunCompleted to the phase change that leaves the game.
    bool m_runCompleted = false;
};
