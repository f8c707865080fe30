/*
 * Runs the world behind the menus and lends its parts, such as cameras, map scrollers and prize
 * scenes, to other code. On creation it prepares the maps. After that it acts only when called:
 * screen changes become triggers on the camera's animator, and the game mode decides which map
 * objects are active. SetModeBackgroundVisible and DeactivateBackgrounds work on the same two
 * lists of nodes, so the later call wins.
 */
#include "ui/background/UIBackground.h"

#include "engine/animation/Animator.h"
#include "engine/picture/Camera.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "liveops/events/EventDefinition.h"
#include "player/ArmVisualOverrideComponent.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/events/EventMapUI.h"
#include "screens/rewards/LockBox3D.h"
#include "screens/rewards/LootBags3D.h"
#include "screens/story/ChapterMapUI.h"
#include "screens/story/MapCameraScroller.h"
#include "screens/story/StageNodeButton.h"
#include "screens/story/StageNodeUI.h"
#include "tutorial/NUFStep.h"
#include "ui/ScreenNames.h"
#include "ui/background/CameraPositionalOverride.h"
#include "ui/transitions/TransitionRule.h"
#include "utils/collections/ListUtils.h"

#include <algorithm>
#include <cstdlib>

void UIBackground::Describe(engine::TypeBuilder<UIBackground>& type)
{
    type.Field("m_backgroundAnimator", &UIBackground::m_backgroundAnimator)
        .Field("m_cameraAnimator", &UIBackground::m_cameraAnimator)
        .Field("m_enableDebug", &UIBackground::m_enableDebug)
        .Field("m_chapterMapParent", &UIBackground::m_chapterMapParent)
        .Field("m_storyCameraScroller", &UIBackground::m_storyCameraScroller)
        .Field("m_eventCameraScroller", &UIBackground::m_eventCameraScroller)
        .Field("m_chapterMapUI", &UIBackground::m_chapterMapUI)
        .Field("m_eventMapUIOptions", &UIBackground::m_eventMapUIOptions)
        .Field("m_backgroundCamera", &UIBackground::m_backgroundCamera)
        .Field("m_cameraPositionalOverride", &UIBackground::m_cameraPositionalOverride)
        .Field("m_stageNodeCamera", &UIBackground::m_stageNodeCamera)
        .Field("m_lootBags3D", &UIBackground::m_lootBags3D)
        .Field("m_lockBoxRegular3D", &UIBackground::m_lockBoxRegular3D)
        .Field("m_lockBoxEvent3D", &UIBackground::m_lockBoxEvent3D)
        .Field("m_storyMapOnlyNodes", &UIBackground::m_storyMapOnlyNodes)
        .Field("m_eventMapOnlyNodes", &UIBackground::m_eventMapOnlyNodes)
        .Field("m_eventSpecificNodesParent", &UIBackground::m_eventSpecificNodesParent)
        .Field("m_armsOverride", &UIBackground::m_armsOverride)
        .Method("PlayShakeAnimation", &UIBackground::PlayShakeAnimation)
        .Method("SetCameraTrigger", &UIBackground::SetCameraTrigger);
}

void UIBackground::OnCreate()
{
    // Maps given in the scene take precedence; the search is for an empty list and finds inactive
    // maps too. The leading colons are needed because inside this class the plain name means the
    // method ChapterMapUI.
    if (m_chapterMapUI.empty() && m_chapterMapParent)
        for (auto* map : m_chapterMapParent->GetComponentsInChildren<::ChapterMapUI>(engine::Inactive::Include))
            m_chapterMapUI.emplace_back(map);
    for (const auto& map : m_eventMapUIOptions)
        map->PrepMap();
    // A run leads back to its own chapter, the hub to where the story goes on.
    const PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    const int played = profile.GetValue(ProfileKeys::UIChapterIndex);
    const int next = profile.GetCurrentChapterIndex();
    // A map's position in the list is taken as its chapter index, so the list has to be in chapter
    // order. With 2 played and 5 next, the maps 1 to 6 are read ahead, while 0 and those from 7 on
    // are only prepared.
    for (int chapter = 0; const auto& map : m_chapterMapUI)
    {
        map->PrepMap();
        if (std::abs(chapter - played) < 2 || std::abs(chapter - next) < 2) // the map shows neighbours too
            map->ReadLandAhead();
        ++chapter;
    }
}

MapCameraScroller* UIBackground::StoryCameraScroller() const
{
    return m_storyCameraScroller.get();
}

MapCameraScroller* UIBackground::EventCameraScroller() const
{
    return m_eventCameraScroller.get();
}

engine::Camera* UIBackground::BackgroundCamera() const
{
    return m_backgroundCamera.get();
}

CameraPositionalOverride* UIBackground::CameraPositionalOverride() const
{
    return m_cameraPositionalOverride.get();
}

engine::Camera* UIBackground::StageNodeCamera() const
{
    return m_stageNodeCamera.get();
}

LootBags3D* UIBackground::LootBags3D() const
{
    return m_lootBags3D.get();
}

LockBox3D* UIBackground::GetLockBox3d(GameMode mode) const
{
    // Every mode other than Event gets the regular box. The result can be null, as
    // ResetBackgroundState allows for too.
    return (mode == GameMode::Event ? m_lockBoxEvent3D : m_lockBoxRegular3D).get();
}

void UIBackground::PlayTransitionAnim(std::string_view previousScreen, std::string_view newScreen,
                                      bool newScreenIsPopup, bool closingPopup, int newPopupStackDepth)
{
    const TransitionRule rule(*m_cameraAnimator, Constants::UIBackgroundSceneName, m_enableDebug);
    // A trigger made for just this pair of screens goes first. Only if there is none do the popup
    // arguments matter, as the general trigger is chosen with them.
    if (const auto own = rule.OwnTrigger(previousScreen, newScreen))
        rule.Set(*own);
    else
        rule.SetGeneralTrigger(previousScreen, newScreen, newScreenIsPopup, closingPopup, newPopupStackDepth);
}

void UIBackground::PlayShakeAnimation()
{
    // Goes to the background's animator, not the camera's, so it does not use up or disturb a
    // camera trigger set for a transition.
    m_backgroundAnimator->SetTrigger("ScreenShake");
}

void UIBackground::SetCameraTrigger(std::string trigger)
{
    m_cameraAnimator->SetTrigger(trigger);
}

void UIBackground::SetModeBackgroundVisible(GameMode gameMode, const EventDefinition* eventDef)
{
    // Each list is set on every call, so changing mode also clears away the other map, and a mode
    // that is neither Story nor Event hides both.
    ListUtils::SetActive(m_storyMapOnlyNodes, gameMode == GameMode::Story);
    ListUtils::SetActive(m_eventMapOnlyNodes, gameMode == GameMode::Event);
    if (gameMode != GameMode::Event)
        return;
    // Reached in Event mode only. In other modes the decorations and arms stay as the last event
    // left them, until the next call for an event sets them again.
    DecorateFor(eventDef);
    for (const auto& arms : m_armsOverride)
        arms->RefreshArms();
}

void UIBackground::DecorateFor(const EventDefinition* eventDef) const
{
    // Matches children by object name and sets each one, so what an earlier event switched on goes
    // off again. If the event lists only "Snow", the child "Snow" is on and its siblings are off;
    // without an event all are off.
    for (engine::SceneObject* node : m_eventSpecificNodesParent->Children())
        node->SetActive(eventDef && std::ranges::count(eventDef->m_UIBackgroundNodesToEnable, node->Name()) > 0);
}

void UIBackground::DeactivateBackgrounds()
{
    ListUtils::SetActive(m_storyMapOnlyNodes, false);
    ListUtils::SetActive(m_eventMapOnlyNodes, false);
}

void UIBackground::ResetBackgroundState()
{
    // Passes no event, so in Event mode the map nodes come on but every decoration goes off, until
    // a call with the event's definition brings them back.
    SetModeBackgroundVisible(GameContext::Instance()->PlayerProfile->GetCurrentGameMode(), nullptr);
    m_cameraPositionalOverride->RemoveOverridesInstantly();
    // Both boxes are cleared, as nothing here records which one was opened; either may be absent.
    for (const auto& lockBox : {m_lockBoxRegular3D, m_lockBoxEvent3D})
        if (lockBox)
            lockBox->DestroyScene();
}

engine::Animator* UIBackground::GetNufButtonAnimator(int step, int index)
{
    // Answers for a single tutorial step and its first button; for anything else, or without maps,
    // the caller gets null. The button is on the first chapter's map, whichever chapter the player
    // has reached.
    if (step != static_cast<int>(NUFStep::FirstPreRunEquip) || index != 0 || m_chapterMapUI.empty())
        return nullptr;
    return m_chapterMapUI.front()->GetStageNode(1)->Button().Animator();
}
