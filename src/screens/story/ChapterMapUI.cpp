/*
 * Sets up the stage nodes of one chapter and picks the one that key and gamepad selection starts
 * from. Init passes each node its number, name and lock, then chooses the main node from the
 * result. The other methods serve whoever shows the map: they show or hide the content, turn
 * billboards and have pictures unpacked early.
 */
#include "screens/story/ChapterMapUI.h"

#include "content/StoryChaptersDefinition.h"
#include "engine/types/TypeBuilder.h"
#include "presentation/sound/ButtonAudioTrigger.h"
#include "screens/story/MapLand.h"
#include "screens/story/StageNodeButton.h"
#include "screens/story/StageNodeUI.h"
#include "ui/effects/CameraFacingBillboard.h"

#include <ranges>
#include <utility>

void ChapterMapUI::Describe(engine::TypeBuilder<ChapterMapUI>& type)
{
    type.Field("m_contentParent", &ChapterMapUI::m_contentParent)
        .Field("m_stageNodesUI", &ChapterMapUI::m_stageNodesUI)
        .Field("m_comingSoon", &ChapterMapUI::m_comingSoon)
        .Field("m_stageNodes", &ChapterMapUI::m_stageNodes);
}

void ChapterMapUI::Init(StageSelectScreen& screen, int stagesBefore, const ChapterDefinition& chapter,
                        const ChapterProgress& progress, int chapterIndex, int unlockedChapter, int lastUnlockedStage,
                        bool hideStars)
{
    if (m_comingSoon)
        m_comingSoon->SetActive(false);
    if (m_stageNodes)
        m_stageNodes->SetActive(true);
    const int count = static_cast<int>(m_stageNodesUI.size());
    for (int stage = 0; stage < count; ++stage)
    {
        // With chapter 2 unlocked up to stage 3, chapter 1 is all open, chapter 2 is open for
        // stages 0 to 3, and chapter 3 is all locked.
        const bool locked =
            chapterIndex == unlockedChapter ? stage > lastUnlockedStage : chapterIndex > unlockedChapter;
        // With 10 stages before and 6 nodes, the labels are 11 to 15 and then F.
        const std::string text = stage == count - 1 ? "F" : std::to_string(stagesBefore + stage + 1);
        // The chapter needs a name for each node, as at() throws when there are fewer.
        GetStageNode(stage)->Init(screen, chapterIndex, stage, chapter.m_stageNames.at(static_cast<size_t>(stage)),
                                  text, locked, progress, hideStars);
    }
    ChooseMainNode();
    // Init may run again on the same map; the flag keeps the sounds from being added twice.
    if (!std::exchange(m_hasSounds, true))
        ButtonAudioTrigger::AddButtonSoundsToHierarchy(*GetObject());
}

void ChapterMapUI::PrepMap() const
{
    for (auto* billboard : GetObject()->GetComponentsInChildren<CameraFacingBillboard>(engine::Inactive::Include))
        billboard->UpdateRotation();
}

void ChapterMapUI::ReadLandAhead() const
{
    for (const auto* land : GetObject()->GetComponentsInChildren<MapLand>(engine::Inactive::Include))
        land->ReadAhead();
}

void ChapterMapUI::SetActive(bool active) const
{
    m_contentParent->SetActive(active);
}

// Walks from the last node to the first, so the first open one it meets becomes main and the rest
// are reset. With nodes open, open, locked, the second is main; with none open, none is.
void ChapterMapUI::ChooseMainNode() const
{
    bool isLaterOneOpen = false;
    for (const auto& node : m_stageNodesUI | std::views::reverse)
    {
        StageNodeButton& button = node->Button();
        button.SetMain(button.Interactable() && !isLaterOneOpen);
        isLaterOneOpen |= button.Interactable();
    }
}

StageNodeUI* ChapterMapUI::GetStageNode(int index) const
{
    // A negative index turns into a huge unsigned number, so the one comparison rejects it too.
    const auto place = static_cast<size_t>(index);
    return place < m_stageNodesUI.size() ? m_stageNodesUI[place].get() : nullptr;
}
