#include "tutorial/steps/NUFConditionalSteps.h"

#include "content/weapons/WeaponDefinition.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameParts.h"
#include "screens/equip/EquipWeaponItemUI.h"
#include "screens/equip/PreRunEquipScreen.h"
#include "screens/rewards/LootBagsScreen.h"
#include "tutorial/NUFManager.h"
#include "ui/ScreenNames.h"
#include "ui/widgets/states/UIStateRules.h"

// The first run

void NUFConditionalPlayFirstLevel::Describe(engine::TypeBuilder<NUFConditionalPlayFirstLevel>& type)
{
    type.Field("m_lootBagSetGachaOverride", &NUFConditionalPlayFirstLevel::m_lootBagSetGachaOverride)
        .Field("m_lootBagDrawOrderOverride", &NUFConditionalPlayFirstLevel::m_lootBagDrawOrderOverride);
}

void NUFConditionalPlayFirstLevel::Init(NUFManager& nufManager, PlayerProfile& playerProfile)
{
    NUFStepPlayFirstLevel::Init(nufManager, playerProfile);
    Game::UI().OnPhaseChangeBegin.Add(this, &NUFConditionalPlayFirstLevel::OnPhaseChangeBegin);
}

void NUFConditionalPlayFirstLevel::Cleanup()
{
    NUFStepPlayFirstLevel::Cleanup();
    Game::UI().OnPhaseChangeBegin.Remove(this, &NUFConditionalPlayFirstLevel::OnPhaseChangeBegin);
    if (m_lootBagScreen)
        m_lootBagScreen->OnLootBagOpenedOrDoubled.Remove(this, &NUFConditionalPlayFirstLevel::OnLootBagOpened);
}

void NUFConditionalPlayFirstLevel::SetCrateStepWillHappen(bool willHappen)
{
    (willHappen ? CrateStepWillHappen : CrateStepOver).Raise();
}

void NUFConditionalPlayFirstLevel::OnRunWon()
{
    m_runCompleted = true;
}

void NUFConditionalPlayFirstLevel::OnPhaseChangeBegin(std::string_view phase, bool booting, std::string_view)
{
    if (phase == Constants::MenuPhaseName && !booting && m_runCompleted)
        m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::PlayFirstStageExitLevelLoadBegin);
}

void NUFConditionalPlayFirstLevel::OnScreenOrPopupEnter(std::string_view screenName)
{
    NUFStepPlayFirstLevel::OnScreenOrPopupEnter(screenName);
    if (screenName == Constants::StageChallengeResultsScreenName)
        m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::PlayFirstStageShowChallengeResults);
    else if (screenName == Constants::LootBagScreenName)
        m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::PlayFirstStageShowLootBagOptions);
}

void NUFConditionalPlayFirstLevel::OnSceneLoaded(std::string_view sceneName)
{
    NUFStepPlayFirstLevel::OnSceneLoaded(sceneName);
    if (sceneName != Constants::LootBagSceneName)
        return;
    m_lootBagScreen = dynamic_cast<LootBagsScreen*>(Game::UI().GetUIScreen(Constants::LootBagSceneName));
    if (UIStateRules* looks = m_lootBagScreen->UIStateRules())
        looks->ApplyRulesWithTag("NUFSimplified");
    m_lootBagScreen->SetLootBagSetGachaOverride(m_lootBagSetGachaOverride);
    m_lootBagScreen->SetLootBagDrawOrderOverride(m_lootBagDrawOrderOverride);
    m_lootBagScreen->OnLootBagOpenedOrDoubled.Add(this, &NUFConditionalPlayFirstLevel::OnLootBagOpened);
}

void NUFConditionalPlayFirstLevel::OnLootBagOpened()
{
    m_lootBagScreen->DisableMultipleLootbags();
    m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::PlayFirstStageLootBagOpened);
    m_nufManager->IncrementNUFStep();
    Complete();
}

// The first weapon

void NUFConditionalBuildShotgun::Init(NUFManager& nufManager, PlayerProfile& playerProfile)
{
    NUFStepBase::Init(nufManager, playerProfile);
    HoldMapBack();
    ShowWayToArmory();
}

void NUFConditionalBuildShotgun::OnScreenOrPopupEnter(std::string_view screenName)
{
    if (screenName == Constants::StageSelectScreenName || screenName == Constants::PlayerHubScreenName)
        NUFStepBase::OnScreenOrPopupEnter(screenName);
    else
        NUFStepBuildFirstWeapon::OnScreenOrPopupEnter(screenName);
}

// Two weapons

void NUFConditionalEquipSecondary::Describe(engine::TypeBuilder<NUFConditionalEquipSecondary>& type)
{
    type.Field("m_firstWeaponToEquipWeaponIndex", &NUFConditionalEquipSecondary::m_firstWeaponToEquipWeaponIndex)
        .Field("m_secondWeaponToEquipWeaponIndex", &NUFConditionalEquipSecondary::m_secondWeaponToEquipWeaponIndex);
}

void NUFConditionalEquipSecondary::Init(NUFManager& nufManager, PlayerProfile& playerProfile)
{
    NUFStepBase::Init(nufManager, playerProfile);
    Game::UI().OnFocusRegainedEvent.Add(this, &NUFConditionalEquipSecondary::OnScreenOrPopupEnter);
}

void NUFConditionalEquipSecondary::Cleanup()
{
    NUFStepBase::Cleanup();
    if (m_preRunEquipScreen)
    {
        m_preRunEquipScreen->OnWeaponSelected.Remove(this, &NUFConditionalEquipSecondary::OnWeaponSelected);
        m_preRunEquipScreen->OnRunStarting.Remove(this, &NUFConditionalEquipSecondary::OnRunStarting);
    }
    m_preRunEquipScreen = nullptr;
    Game::UI().OnFocusRegainedEvent.Remove(this, &NUFConditionalEquipSecondary::OnScreenOrPopupEnter);
}

void NUFConditionalEquipSecondary::OnScreenOrPopupEnter(std::string_view screenName)
{
    NUFStepBase::OnScreenOrPopupEnter(screenName);
    if (screenName == Constants::PlayerHubScreenName)
        StartRoutine(LockHUB(NextHUBState::Story));
    else if (screenName == Constants::StageSelectScreenName)
        StartRoutine(ChooseStage());
    else if (screenName == Constants::StageDetailsScreenName)
    {
        m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::FirstPreRunEquipStageDetailsEntered);
        DisableNUFUI();
        StartRoutine(WaitThenShowNUFUI(Constants::StageDetailsScreenName, "UI/StageDetailsNext", 1.0f, false));
    }
    else if (screenName == Constants::PreRunEquipScreenName)
        FollowEquipScreen();
}

engine::Routine NUFConditionalEquipSecondary::ChooseStage()
{
    co_await engine::EndOfFrame();
    StartRoutine(WaitThenShowNUFUI("PlayStageTwo", "UI/Stage2Node", 1.0f, true));
    m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::FirstPreRunEquipWaitChooseStage2);
}

void NUFConditionalEquipSecondary::FollowEquipScreen()
{
    DisableNUFUI();
    auto* screen = dynamic_cast<PreRunEquipScreen*>(Game::UI().GetUIScreen(Constants::PreRunEquipSceneName));
    if (m_preRunEquipScreen != screen)
    {
        m_preRunEquipScreen = screen;
        screen->OnWeaponSelected.Add(this, &NUFConditionalEquipSecondary::OnWeaponSelected);
        screen->OnRunStarting.Add(this, &NUFConditionalEquipSecondary::OnRunStarting);
    }
    m_isFirstChoicePending = true;
    StartRoutine(ForceWeapon(1.0f, m_firstWeaponToEquipWeaponIndex, "FirstPreRunEquipClickPistol"));
    m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::FirstPreRunEquipWaitSelectPistol);
}

engine::Routine NUFConditionalEquipSecondary::ForceWeapon(float delay, int weaponIndex, std::string animatorFlag)
{
    co_await WaitThenShowNUFUI(animatorFlag, {}, delay, false);
    for (const auto* card : Game::UI().CurrentScreenOrPopup()->GetComponentsInChildren<EquipWeaponItemUI>())
        if (card->WeaponDefinition() && card->WeaponDefinition()->m_weaponIndex == weaponIndex)
        {
            card->GetComponentInChildren<engine::Button>()->SetInteractable(true);
            break;
        }
}

void NUFConditionalEquipSecondary::OnWeaponSelected(const WeaponDefinition&, int)
{
    DisableNUFUI();
    if (std::exchange(m_isFirstChoicePending, false))
    {
        StartRoutine(ForceWeapon(0.5f, m_secondWeaponToEquipWeaponIndex, "FirstPreRunEquipClickShotgun"));
        m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::FirstPreRunEquipWaitSelectShotgun);
        return;
    }
    StartRoutine(WaitThenShowNUFUI("FirstPreRunEquipClickRun", "UI/RunButton", 0.5f, false));
    m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::FirstPreRunEquipWaitSelectPlay);
}

void NUFConditionalEquipSecondary::OnRunStarting()
{
    DisableNUFUI();
    RestoreControls();
    m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::FirstPreRunEquipPlayClicked);
    Complete();
}
