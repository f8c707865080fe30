#pragma once

#include "engine/objects/Component.h"

class AudioControlUI;
class PauseMenuChallengeUI;
class PauseMenuControlUI;
class PauseMenuDailyModeUI;
class PauseMenuEventUI;
class SmartText;

/// What the player reads and sets while the run stands still. A panel of the run's display, which shows and hides it.
class PauseMenu : public engine::Component
{
    ENGINE_TYPE(PauseMenu, engine::Component)

public:
    /// Before it shows.
    void Init();
    void OnDismiss();

private:
    void ShowHeading() const;
    void ShowStoryHeading() const;
    void ShowEventHeading() const;

    engine::Ref<engine::SceneObject> m_normalHeading;
    engine::Ref<engine::SceneObject> m_eventHeading;
    engine::Ref<SmartText> m_headingText;
    engine::Ref<SmartText> m_chapterText;
    engine::Ref<SmartText> m_eventNameText;
    engine::Ref<SmartText> m_eventStageText;
    engine::Ref<PauseMenuControlUI> m_contolUI;
    engine::Ref<PauseMenuChallengeUI> m_challengeUI;
    engine::Ref<PauseMenuDailyModeUI> m_dailyModeUI;
    engine::Ref<PauseMenuEventUI> m_eventUI;
    engine::Ref<AudioControlUI> m_musicControl;
    engine::Ref<AudioControlUI> m_sfxControl;
    engine::Ref<SmartText> m_quitText;
    engine::Ref<engine::SceneObject> m_restartButton; // where the stage can be begun again
    engine::Ref<engine::SceneObject> m_swapKey;       // where there are two weapons
    engine::Ref<engine::SceneObject> m_grenadeKey;    // where there may be grenades
    engine::Ref<engine::SceneObject> m_abilityKey;    // where a weapon has one
    engine::Ref<engine::SceneObject> m_squadKey;      // where somebody has one who runs along
    engine::Ref<engine::Component> m_backgroundBlur;  // may be missing
};
