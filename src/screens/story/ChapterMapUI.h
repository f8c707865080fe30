#pragma once

#include "engine/objects/Component.h"

#include <vector>

class ChapterDefinition;
class ChapterProgress;
class StageNodeUI;
class StageSelectScreen;

/// One chapter's part of the story map: a stretch of land with a node for each stage. The camera may rest anywhere
/// within its rectangle.
class ChapterMapUI : public engine::Component
{
    ENGINE_TYPE(ChapterMapUI, engine::Component)

public:
    /// `stagesBefore` counts those of all earlier chapters, so that the numbers on the nodes run on.
    void Init(StageSelectScreen& screen, int stagesBefore, const ChapterDefinition& chapter,
              const ChapterProgress& progress, int chapterIndex, int unlockedChapter, int lastUnlockedStage,
              bool hideStars);
    /// Turns the billboards to their camera.
    void PrepMap() const;
    /// Has another thread unpack the land's picture.
    void ReadLandAhead() const;
    /// Shows or hides what is on it.
    void SetActive(bool active) const;
    /// Keys and gamepads begin at the last node that is open.
    void ChooseMainNode() const;

    /// None when it has no such node.
    StageNodeUI* GetStageNode(int index) const;

private:
    engine::Ref<engine::SceneObject> m_contentParent;
    std::vector<engine::Ref<StageNodeUI>> m_stageNodesUI; // in the order of the stages
    engine::Ref<engine::SceneObject> m_comingSoon;        // optional
    engine::Ref<engine::SceneObject> m_stageNodes;        // optional

    bool m_hasSounds = false;
};
