#include "ui/DeepLinkHelper.h"

#include "core/log/Log2.h"
#include "engine/device/Device.h"
#include "engine/log/Log.h"
#include "game/GameParts.h"
#include "screens/armory/lists/ArmoryWeaponSelectScreen.h"
#include "screens/menu/SettingsOverlay.h"
#include "ui/ScreenNames.h"
#include "ui/UIManager.h"
#include "ui/tabbar/FrameScreen.h"

#include <utility>

namespace
{

/// The armory switches its tab when the player sees it, or has it right below.
void OpenArmoryWith(ArmoryTab tab)
{
    const UIManager& ui = Game::UI();
    auto* armory = dynamic_cast<ArmoryWeaponSelectScreen*>(ui.GetUIPopup(Constants::ArmoryWeaponSelectSceneName, true));
    Log2::Log(LogLevel::Info, Log2::Platform, "[DeepLink] screen popup: {0}.", armory ? "assigned" : "null");
    if (!armory)
        return;
    if (ui.CurrentScreenOrPopup() == armory->GetObject() ||
        ui.GetScreenOrPopupUnderCurrent() == Constants::ArmoryWeaponSelectSceneName)
        armory->GoToTab(tab);
    else
        armory->SetDefaultTab(tab);
}

/// The bar has no tab for the whole armory, but one for each of its own.
FrameButton TabOfBar(FrameButton frameSection, int tabIndex)
{
    if (frameSection != FrameButton::Armoury)
        return frameSection;
    for (const FrameButton tab : {FrameButton::Companions, FrameButton::Boosts})
        if (FrameScreen::GetArmoryTab(tab) == static_cast<ArmoryTab>(tabIndex))
            return tab;
    return FrameButton::Weapons;
}

} // namespace

void DeepLinkHelper::OnStart()
{
    Game::UI().OnSceneLoaded.Add(this, &DeepLinkHelper::OnSceneLoaded);
}

void DeepLinkHelper::OnSceneLoaded(std::string_view scene)
{
    m_sceneLoaded |= !m_pendingScene.empty() && scene == m_pendingScene;
}

void DeepLinkHelper::DeepLinkToDestination(FrameButton frameSection, int tabIndex, int subTabIndex,
                                           std::string nonFrameTrigger)
{
    StartRoutine(GoToDestination(frameSection, tabIndex, subTabIndex, std::move(nonFrameTrigger)));
}

engine::Routine DeepLinkHelper::GoToDestination(FrameButton frameSection, int tabIndex, int subTabIndex,
                                                std::string trigger)
{
    SetScreenTab(frameSection, tabIndex, subTabIndex);
    if (FrameScreen* frame = Game::UI().Frame())
    {
        frame->GotoTab(TabOfBar(frameSection, tabIndex));
        frame->SetCoveredState(false);
    }
    co_await TriggerExternalAction(frameSection);
    co_await engine::Seconds(0.1f);
    if (!trigger.empty())
        Game::UI().Trigger(trigger);
}

engine::Routine DeepLinkHelper::TriggerExternalAction(FrameButton frameSection)
{
    const auto scene = FrameScreen::FrameTabSceneName(frameSection);
    if (!scene || TryTriggerExternalAction(frameSection))
        co_return;
    Log2::Log(LogLevel::Info, Log2::Platform,
              "Deep Linking: Could not trigger external action as scene wasn't loaded. Waiting until it has loaded...");
    m_pendingScene = *scene;
    co_await engine::Until([this] { return m_sceneLoaded; });
    m_sceneLoaded = false;
    m_pendingScene.clear();
    TryTriggerExternalAction(frameSection);
}

bool DeepLinkHelper::TryTriggerExternalAction(FrameButton frameSection)
{
    const auto scene = FrameScreen::FrameTabSceneName(frameSection);
    if (!scene)
        return false;
    if (UIScreen* screen = Game::UI().GetUIScreen(*scene))
        screen->OnDeepLinkedTo();
    else if (UIPopup* popup = Game::UI().GetUIPopup(*scene, true))
        popup->OnDeepLinkedTo();
    else
        return false;
    return true;
}

void DeepLinkHelper::SetScreenTab(FrameButton frameSection, int tabIndex, int subTabIndex)
{
    Log2::Log(LogLevel::Info, Log2::Platform, "[DeepLink] SetScreenTab: {0}\ttabIndex {1}\tsubTabIndex {2}.",
              base::EnumToText(frameSection), tabIndex, subTabIndex);
    if (tabIndex == -1)
        return;
    if (frameSection == FrameButton::Hamburger)
        SettingsOverlay::OverrideDefaultTab(static_cast<SettingsOverlay::SettingsTab>(tabIndex));
    else if (frameSection == FrameButton::Armoury)
        OpenArmoryWith(static_cast<ArmoryTab>(tabIndex));
    else
        engine::Log::Error("Could not go to deep link destination tab for frame section: " +
                           base::EnumToText(frameSection));
}

void DeepLinkHelper::OpenExternalPage(const std::string& page)
{
    engine::Device::OpenLink(page);
    OnExternalPageOpened.Raise(page);
}
