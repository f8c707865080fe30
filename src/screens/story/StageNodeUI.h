#pragma once

#include "engine/objects/Component.h"

#include <string>

namespace engine
{
class Button;
}
class ChapterProgress;
class SmartText;
class StageNodeButton;
class StageSelectScreen;

/// A stage on the story map: locked, open or elite, with its number and its stars.
class StageNodeUI : public engine::Component
{
    ENGINE_TYPE(StageNodeUI, engine::Component)

public:
    /// The stage counts within its chapter; its name is that of its level.
    void Init(StageSelectScreen& screen, int chapterIndex, int stageIndex, const std::string& stageName,
              const std::string& nodeText, bool locked, const ChapterProgress& progress, bool hideStars);
    /// A negative offset leaves out stars that are still to be shown.
    void UpdateStars(const ChapterProgress& progress, int stageIndex, int starOffset) const;
    void PlayUnlockSequence();
    void PlayStarSequence(int stars) const;

    StageNodeButton& Button() const;

    void StageButtonOnClick();
    void DisabledOnClick();

protected:
    void OnEnable() override;

private:
    void ShowLocked();
    engine::SceneObject& CounterFrame() const;

    engine::Ref<engine::SceneObject> m_stateLocked;
    engine::Ref<engine::SceneObject> m_stateNormal;
    engine::Ref<engine::SceneObject> m_stateElite;
    engine::Ref<engine::SceneObject> m_stateSelected;
    engine::Ref<StageNodeButton> m_button;
    engine::Ref<SmartText> m_nodeText;
    engine::Ref<SmartText> m_challengeProgressText; // its parent is its frame
    engine::Ref<engine::Button> m_disabledButton;   // optional

    engine::Ref<StageSelectScreen> m_stageSelect;
    int m_chapterStageIndex = 0;
    std::string m_stageName;
    bool m_isFinalStage = false; // of the whole story; it has no stars
    bool m_eliteModeUnlocked = false;
    bool m_disableOnEnable = false; // it was locked out of sight
};
