#include "tutorial/NUFStepBase.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameParts.h"
#include "screens/armory/weapons/ArmoryWeaponDetailsScreen.h"
#include "screens/events/EventSelectScreen.h"
#include "screens/hub/HubModeButton.h"
#include "screens/hub/PlayerHubScreen.h"
#include "screens/story/StageSelectScreen.h"
#include "tutorial/NUFManager.h"
#include "ui/ScreenNames.h"
#include "ui/widgets/states/UIStateRules.h"

#include <algorithm>
#include <array>
#include <utility>

namespace
{

bool IsAmong(std::string_view name, std::initializer_list<std::string_view> names)
{
    return std::ranges::count(names, name) > 0;
}

} // namespace

void NUFStepBase::Describe(engine::TypeBuilder<NUFStepBase>& type)
{
    type.Field("m_lockDailyMode", &NUFStepBase::m_lockDailyMode)
        .Field("m_lockEventMode", &NUFStepBase::m_lockEventMode)
        .Field("m_lockSideStories", &NUFStepBase::m_lockSideStories)
        .Field("m_lockStore", &NUFStepBase::m_lockStore)
        .Field("m_lockBonusIVI", &NUFStepBase::m_lockBonusIVI)
        .Field("m_lockStageChallenges", &NUFStepBase::m_lockStageChallenges)
        .Field("m_badgesToSuppress", &NUFStepBase::m_badgesToSuppress)
        .Field("m_locksStageSelect", &NUFStepBase::m_locksStageSelect)
        .Field("m_blockDeepLinkNotifs", &NUFStepBase::m_blockDeepLinkNotifs);
}

void NUFStepBase::Init(NUFManager& nufManager, PlayerProfile& playerProfile)
{
    m_nufManager = &nufManager;
    m_playerProfile = &playerProfile;
    UIManager& ui = Game::UI();
    ui.OnSceneLoaded.Add(this, &NUFStepBase::OnSceneLoaded);
    ui.OnPhaseChangeEnd.Add(this, &NUFStepBase::OnPhaseChangeEnd);
    ui.OnScreenEnterEvent.Add(this, &NUFStepBase::OnScreenOrPopupEnter);
    ui.OnPopupEnterEvent.Add(this, &NUFStepBase::OnScreenOrPopupEnter);
    ui.OnTriggerOverride.Add(this, &NUFStepBase::OnTriggerOverride);
    RefreshLockedModes();
}

void NUFStepBase::Cleanup()
{
    UIManager& ui = Game::UI();
    ui.OnSceneLoaded.Remove(this, &NUFStepBase::OnSceneLoaded);
    ui.OnPhaseChangeEnd.Remove(this, &NUFStepBase::OnPhaseChangeEnd);
    ui.OnScreenEnterEvent.Remove(this, &NUFStepBase::OnScreenOrPopupEnter);
    ui.OnPopupEnterEvent.Remove(this, &NUFStepBase::OnScreenOrPopupEnter);
    ui.OnTriggerOverride.Remove(this, &NUFStepBase::OnTriggerOverride);
    UnlockFrame();
}

void NUFStepBase::SkipStep(NUFManager& nufManager, PlayerProfile&, bool suppressIncrement)
{
    if (!suppressIncrement)
        nufManager.IncrementNUFStep();
    RefreshLockedModes();
}

void NUFStepBase::OnSceneLoaded(std::string_view sceneName)
{
    if (IsAmong(sceneName, {Constants::FrameSceneName, Constants::ArmoryWeaponDetailsSceneName,
                            Constants::EventStageSelectScreenName, Constants::HUBSceneName}))
        RefreshLockedModes();
}

void NUFStepBase::OnPhaseChangeEnd(std::string_view, bool booting, std::string_view)
{
    if (booting)
        RefreshLockedModes();
}

void NUFStepBase::OnScreenOrPopupEnter(std::string_view screenName)
{
    if (IsAmong(screenName,
                {Constants::FrameScreenName, Constants::StageSelectScreenName, Constants::PlayerHubScreenName}))
        RefreshLockedModes();
}

void NUFStepBase::RefreshLockedModes()
{
    UIManager& ui = Game::UI();
    if (auto* events = dynamic_cast<EventSelectScreen*>(ui.GetUIScreen(Constants::EventSelectScreenName));
        events && ui.Frame())
        events->SetInteractableNUF(!LockEventMode());
    if (auto* hub = dynamic_cast<PlayerHubScreen*>(ui.PlayerHub()))
    {
        const std::array<std::pair<FrameButton, bool>, 3> modes = {{{FrameButton::Daily, !LockDailyMode()},
                                                                    {FrameButton::SideStories, !LockSideStories()},
                                                                    {FrameButton::Event, !LockEventMode()}}};
        for (const auto& [mode, isOpen] : modes)
            if (HubModeButton* button = hub->GetPlayButtonByType(mode))
                button->SetInteractableNUF(isOpen, true);
        for (const auto& [mode, isOpen] : modes)
            hub->EnablePlayButtonNotification(mode, isOpen);
    }
    if (ArmoryWeaponDetailsScreen* weapon = ArmoryWeaponDetailsScreen::Loaded())
        weapon->SetCanShowGetPartsButton(!LockStore());
    if (auto* map = dynamic_cast<StageSelectScreen*>(ui.GetUIScreen(Constants::StageSelectSceneName)))
    {
        std::vector<std::string> rules;
        if (LockBonusIVI())
            rules.emplace_back("LockBonusIVI");
        if (LockStageChallenges())
        {
            map->SetSuppressStageChallenges(true);
            rules.emplace_back("LockStageChallenges");
        }
        if (UIStateRules* looks = map->NUFStateRules())
            looks->ApplyRulesWithTag(rules);
    }
}
