/*
 * Draws one stage of the story map and reports clicks on it to the StageSelectScreen that was
 * given to Init. Init must come first, since it stores the screen, the index and the flags that
 * other methods rely on. After that, UpdateStars recounts the stars, while PlayUnlockSequence and
 * PlayStarSequence drive the button's animations. A node locked while inactive keeps a flag, and
 * OnEnable carries out the lock later.
 */
#include "screens/story/StageNodeUI.h"

#include "core/text/StringUtils.h"
#include "engine/types/TypeBuilder.h"
#include "game/StoryRun.h"
#include "liveops/ChapterProgress.h"
#include "presentation/sound/Audio.h"
#include "screens/story/StageNodeButton.h"
#include "screens/story/StageSelectScreen.h"
#include "text/SmartText.h"
#include "utils/Constants.h"

#include <utility>

void StageNodeUI::Describe(engine::TypeBuilder<StageNodeUI>& type)
{
    type.Field("m_stateLocked", &StageNodeUI::m_stateLocked)
        .Field("m_stateNormal", &StageNodeUI::m_stateNormal)
        .Field("m_stateElite", &StageNodeUI::m_stateElite)
        .Field("m_stateSelected", &StageNodeUI::m_stateSelected)
        .Field("m_button", &StageNodeUI::m_button)
        .Field("m_nodeText", &StageNodeUI::m_nodeText)
        .Field("m_challengeProgressText", &StageNodeUI::m_challengeProgressText)
        .Field("m_disabledButton", &StageNodeUI::m_disabledButton)
        .Method("StageButtonOnClick", &StageNodeUI::StageButtonOnClick)
        .Method("DisabledOnClick", &StageNodeUI::DisabledOnClick);
}

void StageNodeUI::OnEnable()
{
    // The flag is cleared as it is read, so later enables leave the button alone until the next
    // Init.
    if (std::exchange(m_disableOnEnable, false))
        m_button->Lock();
}

void StageNodeUI::Init(StageSelectScreen& screen, int chapterIndex, int stageIndex, const std::string& stageName,
                       const std::string& nodeText, bool locked, const ChapterProgress& progress, bool hideStars)
{
    m_stageSelect = &screen;
    m_chapterStageIndex = stageIndex;
    m_stageName = stageName;
    m_nodeText->SetText(nodeText);
    m_eliteModeUnlocked = progress.EliteModeUnlocked();
    m_stateSelected->SetActive(false);
    m_button->SetInteractable(!locked);
    m_stateLocked->SetActive(locked);
    m_isFinalStage = StoryStage{chapterIndex, stageIndex} == StoryStage::Final();
    // Needs m_eliteModeUnlocked and m_isFinalStage set above. It switches on the normal or elite
    // look and may switch on the counter, so ShowLocked has to come after it to hide them again.
    UpdateStars(progress, stageIndex, 0);
    m_button->SetStageComplete(progress.HighestStageCompleted() >= stageIndex);
    m_disableOnEnable = locked;
    if (locked)
        ShowLocked();
    else
        m_button->RemoveLock();
    // Later UpdateStars calls switch on only the text inside the frame, so the counter stays
    // hidden.
    if (hideStars)
        CounterFrame().SetActive(false);
}

void StageNodeUI::ShowLocked()
{
    m_stateNormal->SetActive(false);
    m_stateElite->SetActive(false);
    m_challengeProgressText->GetObject()->SetActive(false);
    // The button is told to lock at once only while the node is active; otherwise OnEnable does
    // it.
    if (GetObject()->ActiveInHierarchy())
        m_button->Lock();
}

void StageNodeUI::UpdateStars(const ChapterProgress& progress, int stageIndex, int starOffset) const
{
    m_stateNormal->SetActive(!m_eliteModeUnlocked);
    m_stateElite->SetActive(m_eliteModeUnlocked);
    if (m_isFinalStage)
        return CounterFrame().SetActive(false);

    int stars = starOffset;
    for (int challenge = 0; challenge < Constants::ChallengesPerStage; ++challenge)
        for (const bool elite : {false, true})
            stars += progress.IsChallengeComplete(stageIndex, challenge, elite) ? 1 : 0;
    // With three challenges per stage, all normal ones and one elite done, 3 + 1 - 3 leaves 1,
    // shown as 1 of 3. An offset of -1 would make it 0.
    if (m_eliteModeUnlocked) // all normal ones are there, and only the others count
        stars -= Constants::ChallengesPerStage;
    m_challengeProgressText->GetObject()->SetActive(true);
    m_challengeProgressText->SetText(
        StringUtils::Format("{0}<s=0.75><c=#3d3d3d>/{1}</c></s>", stars, Constants::ChallengesPerStage));
}

void StageNodeUI::PlayUnlockSequence()
{
    m_disableOnEnable = false; // or it would lock again when it next comes into sight
    m_button->Unlock();
    m_button->SetInteractable(true);
    m_stateNormal->SetActive(true);
    // A stage unlocked in this way starts with its normal look, whatever m_eliteModeUnlocked says;
    // the next UpdateStars chooses by that flag again.
    m_stateElite->SetActive(false);
    m_challengeProgressText->GetObject()->SetActive(true);
    if (m_disabledButton)
        m_disabledButton->GetObject()->SetActive(false);
    Audio::PlaySoundEvent(Audio::MapNodeUnlock);
}

void StageNodeUI::PlayStarSequence(int stars) const
{
    m_button->PlayStarSequence(stars);
}

StageNodeButton& StageNodeUI::Button() const
{
    return *m_button;
}

engine::SceneObject& StageNodeUI::CounterFrame() const
{
    return *m_challengeProgressText->GetObject()->Parent();
}

void StageNodeUI::StageButtonOnClick()
{
    m_stageSelect->OnStageSelected(m_chapterStageIndex, m_stageName);
}

void StageNodeUI::DisabledOnClick()
{
    m_stageSelect->OnDisabledStageClicked();
}
