#pragma once

#include "game/StoryRun.h"
#include "ui/UIScreen.h"

#include <vector>

namespace engine
{
class Graphic;
class SpriteImage;
} // namespace engine
class BrenzoButton;
class ChallengeDefinitions;
class LevelDefinitionHeader;
class SmartText;
class StageDetailsChallengeUI;

/// The stage that was chosen on the map, and what it asks. The last of the story asks nothing, and shows the way to the
/// further endings instead.
class StageDetailsScreen : public UIScreen
{
    ENGINE_TYPE(StageDetailsScreen, UIScreen)

public:
    struct EndingDetails
    {
        ENGINE_RECORD(EndingDetails)

        engine::Ref<SmartText> m_progressText;
        engine::Ref<SmartText> m_totalText;
        engine::Ref<engine::SceneObject> m_button; // runs the stage for this ending
    };

    void OnScreenEnter() override;
    void OnFocusRegained() override;
    engine::Animator* GetNufButtonAnimator(int step, int index) override;

    void NextOnClick();
    void PlayEndingOnClick(int ending);

    // For developers
    void ToggleDebugMenu();
    /// −1 for all.
    void DebugCompleteChallenge(int challenge);

private:
    void ShowStage() const;
    void InitChallenges() const;
    void InitMultipleEndingsUI() const;

    engine::Ref<engine::Graphic> m_stageNumberText;
    engine::Ref<engine::Graphic> m_chapterNumberText;
    engine::Ref<engine::Graphic> m_stageNameText;
    engine::Ref<engine::Graphic> m_stageDescText;
    engine::Ref<engine::SpriteImage> m_stageImage;
    engine::Ref<engine::Graphic> m_distanceText;
    std::vector<engine::Ref<StageDetailsChallengeUI>> m_challengeItems;
    engine::Ref<engine::SceneObject> m_eliteText;
    engine::Ref<engine::SceneObject> m_challengesParent;
    engine::Ref<engine::SceneObject> m_multipleEndingsParent;
    std::vector<EndingDetails> m_endings; // for all stars, and for all elite stars
    engine::Ref<BrenzoButton> m_nextButton;
    engine::Ref<engine::Graphic> m_debugLevelNameText; // optional
    engine::Ref<engine::SceneObject> m_debugMenu;      // optional
    engine::Ref<ChallengeDefinitions> m_challengeDefinitions;

    engine::Ref<LevelDefinitionHeader> m_level;
    StoryStage m_stage;
    bool m_eliteMode = false;
    bool m_finalStage = false;
};
