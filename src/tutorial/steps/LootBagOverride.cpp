#include "tutorial/steps/LootBagOverride.h"

#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/prizes/GachaManager.h"
#include "screens/rewards/LootBagsScreen.h"
#include "tutorial/NUFManager.h"
#include "tutorial/tips/NUFContextualStepBase.h"
#include "ui/ScreenNames.h"
#include "ui/UIManager.h"

void LootBagOverride::Describe(engine::TypeBuilder<LootBagOverride>& type)
{
    type.Field("m_lootBagSetGachaOverride", &LootBagOverride::m_lootBagSetGachaOverride)
        .Field("m_lootBagDrawOrderOverride", &LootBagOverride::m_lootBagDrawOrderOverride)
        .Field("m_stageIndex", &LootBagOverride::m_stageIndex)
        .Field("m_funnelStepLevelLoadBegin", &LootBagOverride::m_funnelStepLevelLoadBegin)
        .Field("m_funnelStepLevelLoaded", &LootBagOverride::m_funnelStepLevelLoaded)
        .Field("m_funnelStepStageCompleted", &LootBagOverride::m_funnelStepStageCompleted)
        .Field("m_funnelStepExitLevelLoadBegin", &LootBagOverride::m_funnelStepExitLevelLoadBegin)
        .Field("m_funnelStepShowChallengeResults", &LootBagOverride::m_funnelStepShowChallengeResults)
        .Field("m_funnelStepShowLootBag", &LootBagOverride::m_funnelStepShowLootBag)
        .Field("m_funnelStepLootBagOpened", &LootBagOverride::m_funnelStepLootBagOpened);
}

void LootBagOverride::Init(NUFManager& nufManager, NUFStepBase& nufStep, bool contextual)
{
    m_nufManager = &nufManager;
    m_nufStep = &nufStep;
    m_contextual = contextual;
    m_onPhaseChangeBegin = GameContext::Instance()->UIManager->OnPhaseChangeBegin.Add(
        [this](std::string_view phase, bool booting, std::string_view) { OnPhaseChangeBegin(phase, booting); });
    m_onLootBagOwed = GameContext::Instance()->GachaManager->OnLootBagOwed.Add([this](std::string& crate) {
        if (!m_skipNonCrucialSteps && PlayingCorrectStage())
            crate = m_lootBagSetGachaOverride;
    });
    if (GameContext::Instance()->GameModeManager && PlayingCorrectStage())
        ListenForRunCompletion();
}

void LootBagOverride::SkipStep(NUFManager& nufManager, NUFStepBase& nufStep, bool contextual, bool)
{
    m_skipNonCrucialSteps = true;
    Init(nufManager, nufStep, contextual);
}

void LootBagOverride::Cleanup()
{
    m_onPhaseChangeBegin.End();
    m_onRunCompleted.End();
    m_onLootBagOwed.End();
    m_onLootBagOpened.End();
}

bool LootBagOverride::PlayingCorrectStage() const
{
    const PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    return profile.GetCurrentGameMode() == GameMode::Story &&
           profile.GetValue(ProfileKeys::RunStageIndex).ToInt32() == m_stageIndex;
}

void LootBagOverride::OnPhaseChangeBegin(std::string_view phase, bool booting)
{
    if (booting || !PlayingCorrectStage())
        return;
    if (phase == Constants::GamePhaseName)
    {
        m_runCompleted = false;
        SendNUFFunnelEvent(m_funnelStepLevelLoadBegin);
    }
    else if (m_runCompleted)
        SendNUFFunnelEvent(m_funnelStepExitLevelLoadBegin);
}

void LootBagOverride::OnPhaseChangeEnd(std::string_view phase, bool, std::string_view)
{
    if (phase != Constants::GamePhaseName || !PlayingCorrectStage())
        return;
    SendNUFFunnelEvent(m_funnelStepLevelLoaded);
    ListenForRunCompletion();
}

void LootBagOverride::ListenForRunCompletion()
{
    m_onRunCompleted = GameContext::Instance()->GameModeManager->OnRunCompleted.Add([this] { OnRunCompleted(); });
}

void LootBagOverride::OnRunCompleted()
{
    m_runCompleted = true;
    SendNUFFunnelEvent(m_funnelStepStageCompleted);
}

void LootBagOverride::OnScreenOrPopupEnter(std::string_view screenName) const
{
    if (!PlayingCorrectStage())
        return;
    if (screenName == Constants::StageChallengeResultsScreenName)
        SendNUFFunnelEvent(m_funnelStepShowChallengeResults);
    else if (screenName == Constants::LootBagScreenName)
        SendNUFFunnelEvent(m_funnelStepShowLootBag);
}

void LootBagOverride::OnSceneLoaded(std::string_view sceneName)
{
    if (sceneName != Constants::LootBagSceneName || !PlayingCorrectStage())
        return;
    auto* bags =
        dynamic_cast<LootBagsScreen*>(GameContext::Instance()->UIManager->GetUIScreen(Constants::LootBagSceneName));
    if (!m_skipNonCrucialSteps)
    {
        bags->SetLootBagSetGachaOverride(m_lootBagSetGachaOverride);
        bags->SetLootBagDrawOrderOverride(m_lootBagDrawOrderOverride);
    }
    m_onLootBagOpened = bags->OnLootBagOpenedOrDoubled.Add([this] { OnLootBagOpened(); });
}

void LootBagOverride::OnLootBagOpened()
{
    if (!PlayingCorrectStage())
        return;
    if (m_contextual)
        static_cast<NUFContextualStepBase&>(*m_nufStep).SetNUFDone();
    else
        m_nufManager->IncrementNUFStep();
    GameContext::Instance()->PlayerProfile->Flush();
    if (!m_skipNonCrucialSteps)
        SendNUFFunnelEvent(m_funnelStepLootBagOpened);
}

void LootBagOverride::SendNUFFunnelEvent(const std::string& point) const
{
    if (point.empty())
        return;
    if (const auto step = base::EnumFromName<NUFFunnelStep>(point))
        m_nufManager->TriggerNUFFunnelEvent(*step);
    else
        engine::Log::Error("Invalid NUFFunnelStep string: " + point);
}
