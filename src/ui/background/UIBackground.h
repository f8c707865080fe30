#pragma once

#include "profile/GameMode.h"
#include "ui/UIScreen.h"

#include <string>
#include <string_view>
#include <vector>

class ArmVisualOverrideComponent;
class CameraPositionalOverride;
class ChapterMapUI;
class EventDefinition;
class EventMapUI;
class LockBox3D;
class LootBags3D;
class MapCameraScroller;

/// The world behind the screens of the menus: the maps of the story and of events, and where prizes are opened. It
/// hears of every change of screen, and its animators decide what moves.
class UIBackground : public UIScreen
{
    ENGINE_TYPE(UIBackground, UIScreen)

public:
    engine::SceneObject* ChapterMapParent() const { return m_chapterMapParent.get(); }
    MapCameraScroller* StoryCameraScroller() const;
    MapCameraScroller* EventCameraScroller() const;
    const std::vector<engine::Ref<::ChapterMapUI>>& ChapterMapUI() const { return m_chapterMapUI; }
    const std::vector<engine::Ref<EventMapUI>>& EventMapUIOptions() const { return m_eventMapUIOptions; }
    engine::Camera* BackgroundCamera() const;
    ::CameraPositionalOverride* CameraPositionalOverride() const;
    engine::Camera* StageNodeCamera() const;
    ::LootBags3D* LootBags3D() const;
    LockBox3D* GetLockBox3d(GameMode mode) const;

    void PlayTransitionAnim(std::string_view previousScreen, std::string_view newScreen, bool newScreenIsPopup,
                            bool closingPopup, int newPopupStackDepth);
    void PlayShakeAnimation();
    void SetCameraTrigger(std::string trigger);

    /// An event may bring decorations of its own.
    void SetModeBackgroundVisible(GameMode gameMode, const EventDefinition* eventDef);
    void DeactivateBackgrounds();
    /// After prizes were opened.
    void ResetBackgroundState();

    engine::Animator* GetNufButtonAnimator(int step, int index) override;

protected:
    void OnCreate() override;

private:
    void DecorateFor(const EventDefinition* eventDef) const;

    engine::Ref<engine::Animator> m_backgroundAnimator;
    engine::Ref<engine::Animator> m_cameraAnimator;
    bool m_enableDebug = false; // logs the triggers
    engine::Ref<engine::SceneObject> m_chapterMapParent;
    engine::Ref<MapCameraScroller> m_storyCameraScroller;
    engine::Ref<MapCameraScroller> m_eventCameraScroller;
    std::vector<engine::Ref<::ChapterMapUI>> m_chapterMapUI; // none given: all below their parent
    std::vector<engine::Ref<EventMapUI>> m_eventMapUIOptions;
    engine::Ref<engine::Camera> m_backgroundCamera;
    engine::Ref<::CameraPositionalOverride> m_cameraPositionalOverride;
    engine::Ref<engine::Camera> m_stageNodeCamera;
    engine::Ref<::LootBags3D> m_lootBags3D;
    engine::Ref<LockBox3D> m_lockBoxRegular3D;
    engine::Ref<LockBox3D> m_lockBoxEvent3D;
    std::vector<engine::Ref<engine::SceneObject>> m_storyMapOnlyNodes;
    std::vector<engine::Ref<engine::SceneObject>> m_eventMapOnlyNodes;
    engine::Ref<engine::SceneObject> m_eventSpecificNodesParent;
    std::vector<engine::Ref<ArmVisualOverrideComponent>> m_armsOverride;
};
