#include "platform/DeepLinkNotificationsManager.h"

#include "core/log/Log2.h"
#include "engine/scenes/Scene.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameParts.h"
#include "platform/GameReloadHelper.h"
#include "platform/NotificationsManager.h"
#include "tutorial/NUFManager.h"
#include "ui/DeepLinkHelper.h"
#include "ui/ScreenNames.h"
#include "ui/UIManager.h"
#include "ui/tabbar/FrameScreen.h"

#include <algorithm>

namespace
{

template <typename... Arguments>
void Note(std::string_view message, const Arguments&... arguments)
{
    Log2::Log(LogLevel::Info, Log2::Platform, message, arguments...);
}

/// The start leads some links to their screen. To go there once more would close what that asks the player.
bool IsThere(const DeepLinkDefinition& link)
{
    const auto scene = FrameScreen::FrameTabSceneName(link.m_frameDestination);
    const UIScreen* screen = scene ? Game::UI().GetUIScreen(*scene) : nullptr;
    return screen && screen == Game::UI().CurrentScreen();
}

bool MayFollowLinks()
{
    const auto tutorial = GameContext::Instance()->NUFManager;
    return tutorial && tutorial->IsDeepLinkingReady();
}

} // namespace

void DeepLinkNotificationsManager::Describe(engine::TypeBuilder<DeepLinkNotificationsManager>& type)
{
    type.Field("m_sceneWhiteList", &DeepLinkNotificationsManager::m_sceneWhiteList);
}

void DeepLinkNotificationsManager::OnStart()
{
    m_hasStarted = true;
    FollowActivationLink();
}

void DeepLinkNotificationsManager::OnAppFocus(bool focused)
{
    if (focused && m_hasStarted)
        FollowActivationLink();
}

void DeepLinkNotificationsManager::FollowActivationLink()
{
    Note("[DeepLink] absoluteURL: " + ActivationLink);
    if (ActivationLink == m_deepLinkFollowed)
        return;
    m_deepLinkFollowed = ActivationLink;
    if (!ActivationLink.empty())
        DeepLinkFromUrl(ActivationLink);
}

bool DeepLinkNotificationsManager::CurrentlyBooting() const
{
    return !Game::UI().CurrentScreenOrPopup() && !Game::UI().IsChangingPhase();
}

void DeepLinkNotificationsManager::DeepLinkFromUrl(std::string_view link)
{
    const NotificationDatabase* database = GameContext::Instance()->NotificationsManager->NotificationData();
    const NotificationDatabase::Link found =
        database ? database->DeepLinkDefinitionFromUrl(link) : NotificationDatabase::Link();
    m_destination = found.definition ? std::optional(*found.definition) : std::nullopt;
    const DeepLinkDefinition shown = m_destination.value_or(DeepLinkDefinition());
    Note("[DeepLink] excess data: {0}\nDefinition: suffix: {1}\t BootFlowTrigger: {2}\tFrameButton: {3}\tTab: {4} "
         "subtab: {5}",
         found.excessData, shown.m_urlSuffix, shown.m_bootFlowNodeTrigger,
         m_destination ? base::EnumToText(shown.m_frameDestination) : "", shown.m_tabIndex, shown.m_subTabIndex);
    OnDeepLinkInfoRecieved.Raise(found.excessData);
    NUFManager::Initialised.Remove(this, &DeepLinkNotificationsManager::NUFManagerInitialised);
    if (CurrentlyBooting() || GameReloadHelper::IsNextPlayerToCome()) // it is for whoever plays next
    {
        NUFManager::Initialised.Add(this, &DeepLinkNotificationsManager::NUFManagerInitialised);
        return;
    }
    BeginDeepLink.Raise(*this);
    if (m_destination && GameReloadHelper::IsSwitching() && Game::UI().IsChangingPhase())
        DeepLinkOnBoot(); // their hub is still loading
    else if (m_destination)
        DeepLinkPostBoot();
}

void DeepLinkNotificationsManager::NUFManagerInitialised()
{
    Note("[DeepLink] NUFManagerInitialised");
    NUFManager::Initialised.Remove(this, &DeepLinkNotificationsManager::NUFManagerInitialised);
    BeginDeepLink.Raise(*this);
    if (m_destination)
        DeepLinkOnBoot();
    else
        Note("[DeepLink] Destination is null");
}

void DeepLinkNotificationsManager::DeepLinkOnBoot()
{
    Note("DeepLink: DeepLinkOnBoot");
    if (MayFollowLinks())
        Game::UI().OnPhaseChangeEnd.Add(this, &DeepLinkNotificationsManager::WaitForPhaseChangeComplete);
    else
        FinishDeepLink();
}

void DeepLinkNotificationsManager::WaitForPhaseChangeComplete(std::string_view phase, bool, std::string_view)
{
    Note("[DeepLink] Waiting for Phase Change Complete. Scene is: " + std::string(phase));
    if (phase != Constants::MenuPhaseName)
        return;
    Game::UI().OnPhaseChangeEnd.Remove(this, &DeepLinkNotificationsManager::WaitForPhaseChangeComplete);
    if (m_destination && IsThere(*m_destination))
        Game::UI().DeepLinkHelper()->TryTriggerExternalAction(m_destination->m_frameDestination);
    else if (m_destination)
        GoToDestination();
    FinishDeepLink();
}

void DeepLinkNotificationsManager::DeepLinkPostBoot()
{
    const engine::SceneObject* shown = Game::UI().CurrentScreenOrPopup();
    if (shown && MayFollowLinks())
    {
        const std::string scene = shown->Scene()->Name();
        Note("[DeepLink] Post Boot on scene name: " + scene);
        if (std::ranges::count(m_sceneWhiteList, scene) > 0)
            GoToDestination();
    }
    FinishDeepLink();
}

void DeepLinkNotificationsManager::GoToDestination() const
{
    const DeepLinkDefinition& to = *m_destination;
    Note("[DeepLink] DeepLinking: {0} \t{1}\t{2}\tBootTrigger {3}", base::EnumToText(to.m_frameDestination),
         to.m_tabIndex, to.m_subTabIndex, to.m_bootFlowNodeTrigger);
    Game::UI().DeepLinkHelper()->DeepLinkToDestination(to.m_frameDestination, to.m_tabIndex, to.m_subTabIndex, {});
}

void DeepLinkNotificationsManager::FinishDeepLink()
{
    m_destination.reset();
    Note("[DeepLink] FinishDeepLink"); // the loading screen stays for whatever it covers
}
