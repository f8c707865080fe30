#pragma once

#include "engine/events/Event.h"
#include "engine/types/Type.h"

#include <string>
#include <string_view>
#include <vector>

class NUFManager;
class NUFStepBase;

/// Chooses what the bags after a certain stage hold, and in which order it comes. The step or hint that owns it is done
/// when the player has opened one; it hands on what it hears.
class LootBagOverride
{
    ENGINE_RECORD(LootBagOverride)

public:
    int StageIndex() const { return m_stageIndex; }

    void Init(NUFManager& nufManager, NUFStepBase& nufStep, bool contextual);
    /// For an owner that was skipped. It only reports how far the player is, for the rest of the session.
    void SkipStep(NUFManager& nufManager, NUFStepBase& nufStep, bool contextual, bool suppressIncrement);
    void Cleanup();
    void OnPhaseChangeEnd(std::string_view phase, bool booting, std::string_view newScene);
    void OnSceneLoaded(std::string_view sceneName);
    void OnScreenOrPopupEnter(std::string_view screenName) const;

private:
    bool PlayingCorrectStage() const;
    void OnPhaseChangeBegin(std::string_view phase, bool booting);
    void ListenForRunCompletion();
    void OnRunCompleted();
    void OnLootBagOpened();
    /// By its name; nothing for none.
    void SendNUFFunnelEvent(const std::string& point) const;

    std::string m_lootBagSetGachaOverride = "Stage1LootBagSet"; // the crate that the bags are drawn from
    std::vector<int> m_lootBagDrawOrderOverride;
    int m_stageIndex = 0; // of the whole story, from 0
    std::string m_funnelStepLevelLoadBegin;
    std::string m_funnelStepLevelLoaded;
    std::string m_funnelStepStageCompleted;
    std::string m_funnelStepExitLevelLoadBegin;
    std::string m_funnelStepShowChallengeResults;
    std::string m_funnelStepShowLootBag;
    std::string m_funnelStepLootBagOpened;

    engine::Ref<NUFManager> m_nufManager;
    engine::Ref<NUFStepBase> m_nufStep;
    bool m_contextual = false;
    engine::Subscription m_onPhaseChangeBegin;
    engine::Subscription m_onRunCompleted;
    engine::Subscription m_onLootBagOwed;
    engine::Subscription m_onLootBagOpened;
    bool m_runCompleted = false;
    bool m_skipNonCrucialSteps = false;
};
