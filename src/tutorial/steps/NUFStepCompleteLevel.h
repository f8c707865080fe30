#pragma once

#include "tutorial/NUFStepBase.h"

/// The tutorial rests until the player has won a certain stage of the story.
class NUFStepCompleteLevel : public NUFStepBase
{
    ENGINE_TYPE(NUFStepCompleteLevel, NUFStepBase)

public:
    int StageNum() const { return m_stageNum; }

    NUFStep GetNUFStep() const override { return m_nufStep; }
    void Init(NUFManager& nufManager, PlayerProfile& playerProfile) override;
    void Cleanup() override;

protected:
    void OnScreenOrPopupEnter(std::string_view screenName) override;

private:
    int CurrentStage() const;
    bool IsStoryRun() const;
    void OnPhaseChangeBegin(std::string_view phase, bool booting, std::string_view newScene);
    void OnWorldLoaded();
    void OnRunCompleted();
    /// Each stage has the same points, of which "LevelLoadBegin" is one.
    void SendFunnelEvent(int stage, std::string_view point) const;

    NUFStep m_nufStep = NUFStep::Complete;
    int m_stageNum = 1; // counted from 1, as everywhere here
    bool m_autoCompleteIfStageAlreadyCompleted = false;

    bool m_runCompleted = false;
};
