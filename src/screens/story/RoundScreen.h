#pragma once

#include "base/StandIn.h"
#include "engine/controls/Graphic.h"
#include "ui/UIScreen.h"

#include <vector>

namespace engine
{
class SpriteImage;
}
class ChapterProgress;
class ResultsChallengeItemUI;
struct StoryStage;

/// Between two runs: how the last one went, what comes next, and the way there. Stands wherever the menus will once
/// have screens of their own.
STAND_IN class RoundScreen : public UIScreen
{
    ENGINE_TYPE(RoundScreen, UIScreen)

public:
    void OnScreenEnter() override;

    void NextOnClick();
    void AgainOnClick();

private:
    void ShowLastRun(const StoryStage& stage) const;
    void ShowStars(const ChapterProgress& chapter, int stage) const;
    void ShowNextStage(const StoryStage& stage) const;
    void Run(const StoryStage& stage);

    engine::Ref<engine::SceneObject> m_lastRun; // with all that tells of it
    engine::Ref<engine::Graphic> m_lastStageText;
    engine::Ref<engine::Graphic> m_resultText;
    std::vector<engine::Ref<ResultsChallengeItemUI>> m_stars; // by the slots of the stage's challenges
    engine::Ref<engine::SceneObject> m_noStarHint;
    engine::Ref<engine::SceneObject> m_againButton;
    engine::Ref<engine::Graphic> m_nextButtonText;
    engine::Ref<engine::Graphic> m_nextStageText;
    engine::Ref<engine::Graphic> m_descriptionText;
    engine::Ref<engine::SpriteImage> m_picture;
};
