/*
 * Shows a ladder of rewards as a row of cards, with a large display for the selected one. Entering
 * picks the ladder by game mode, makes the cards if their number is wrong, fills them, and selects
 * the next reward. That selection and the player's clicks both go through SetSelectedUnlock, which
 * keeps a single card marked, updates the large display and scrolls to the card. Card and unlock
 * belong together by index, so both lists must keep the same length and order.
 */
#include "screens/story/unlocks/StoryRewardsLadderPopup.h"

#include "engine/controls/ScrollView.h"
#include "engine/controls/Selectable.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "presentation/sound/ButtonAudioTrigger.h"
#include "profile/PlayerProfile.h"
#include "screens/story/unlocks/UnlockableUIDisplay.h"
#include "text/SmartText.h"
#include "ui/layout/AutoScrollController.h"
#include "ui/layout/SimpleGridLayout.h"
#include "ui/widgets/states/UIStateRules.h"

#include <algorithm>
#include <utility>

void StoryRewardsLadderPopup::Describe(engine::TypeBuilder<StoryRewardsLadderPopup>& type)
{
    type.Field("m_starTotal", &StoryRewardsLadderPopup::m_starTotal)
        .Field("m_unlockedBigDisplay", &StoryRewardsLadderPopup::m_unlockedBigDisplay)
        .Field("m_scrollRect", &StoryRewardsLadderPopup::m_scrollRect)
        .Field("m_ladderPrefab", &StoryRewardsLadderPopup::m_ladderPrefab)
        .Field("m_ladderParent", &StoryRewardsLadderPopup::m_ladderParent)
        .Field("m_gridLayout", &StoryRewardsLadderPopup::m_gridLayout)
        .Field("m_autoScrollController", &StoryRewardsLadderPopup::m_autoScrollController)
        .Field("m_modeStateRules", &StoryRewardsLadderPopup::m_modeStateRules);
}

void StoryRewardsLadderPopup::OnPopupEnter()
{
    // Clicks arrive through an event shared by all displays; OnPopupExit removes this handler
    // again, so that a closed popup doesn't answer them.
    UnlockableUIDisplay::OnDisplayClicked.Add(this, &StoryRewardsLadderPopup::SetSelectedUnlock);
    m_mode = Utils::GetRewardType(m_playerProfile->GetCurrentGameMode());
    // Cards are kept between openings and only filled anew. A ladder of another length, say 12
    // rungs after 10, has all of them replaced.
    if (m_unlockableDisplays.size() != Unlocks().size())
        CreateUnlockableNodes();
    InitialiseUnlockableNodes();
    m_modeStateRules->ApplyRulesWithTag(m_mode == Utils::RewardType::Daily ? "Daily" : "Story");
    // SelectNextReward needs at least one card, so an empty ladder must be caught here.
    if (m_unlockableDisplays.empty())
        m_unlockedBigDisplay->GetObject()->SetActive(false);
    else
        SelectNextReward();
}

void StoryRewardsLadderPopup::OnPopupExit()
{
    UnlockableUIDisplay::OnDisplayClicked.Remove(this, &StoryRewardsLadderPopup::SetSelectedUnlock);
    // The next opening may begin at the same card, and has other things to show of it.
    if (const auto selected = std::exchange(m_currentSelectedDisplay, nullptr))
        selected->SetSelected(false);
}

void StoryRewardsLadderPopup::CreateUnlockableNodes()
{
    // The exchange empties the member first, so it never holds cards that are already destroyed.
    for (const auto& display : std::exchange(m_unlockableDisplays, {}))
        engine::DestroyNow(display->GetObject());
    while (m_unlockableDisplays.size() < Unlocks().size())
    {
        engine::SceneObject* card = engine::Instantiate(*m_ladderPrefab, m_ladderParent.get());
        ButtonAudioTrigger::AddButtonSoundsToHierarchy(*card);
        m_unlockableDisplays.emplace_back(card->GetComponent<UnlockableUIDisplay>());
    }
}

void StoryRewardsLadderPopup::InitialiseUnlockableNodes() const
{
    // Needed on every opening, even with the old cards, since progress or the mode may have
    // changed since.
    for (size_t rung = 0; rung < m_unlockableDisplays.size(); ++rung)
        m_unlockableDisplays[rung]->Initialise(Unlocks()[rung]);
    if (m_gridLayout)
        m_gridLayout->ArrangeChildren();
    if (m_scrollRect)
        m_scrollRect->SetHorizontalPosition(0.0f);
}

void StoryRewardsLadderPopup::SelectNextReward()
{
    // Without a next one it is the last.
    const auto display = std::find_if(m_unlockableDisplays.begin(), m_unlockableDisplays.end() - 1,
                                      [](const auto& card) { return card->IsNextReward(); });
    // Every card with a selectable is set, not just the chosen one, which clears the mark from an
    // earlier opening.
    for (const auto& card : m_unlockableDisplays)
        if (auto* button = card->GetComponent<engine::Selectable>())
            button->SetMain(card == *display);
    SetSelectedUnlock(&Unlocks()[static_cast<size_t>(display - m_unlockableDisplays.begin())], **display);
    StartRoutine((*display)->SetSelectedSafe(true));
}

void StoryRewardsLadderPopup::SetSelectedUnlock(const Utils::Unlock* unlock, UnlockableUIDisplay& display)
{
    // A second click on the selected card changes nothing; without this the card would be marked
    // and then unmarked again below, as it is also the current one.
    if (m_currentSelectedDisplay.get() == &display)
        return;
    display.SetSelected(true);
    if (m_currentSelectedDisplay)
        m_currentSelectedDisplay->SetSelected(false);
    m_currentSelectedDisplay = &display;

    // A card may come without an unlock; it is still marked, but the large display is hidden and
    // the star total keeps its last text.
    m_unlockedBigDisplay->GetObject()->SetActive(unlock != nullptr);
    if (unlock)
    {
        m_starTotal->SetText(std::to_string(unlock->ProgressionCondition->Progression()));
        m_unlockedBigDisplay->Initialise(*unlock);
    }
    ScrollToUnlock(unlock);
}

void StoryRewardsLadderPopup::ScrollToUnlock(const Utils::Unlock* unlock) const
{
    if (!m_autoScrollController)
        return;
    size_t rung = 0;
    // Compares addresses, not contents, so the pointer has to come from Unlocks() itself. The loop
    // stops at the last rung at the latest: with five rungs, a null or foreign pointer scrolls to
    // index 4.
    while (rung + 1 < Unlocks().size() && &Unlocks()[rung] != unlock)
        ++rung;
    m_autoScrollController->ScrollTo(*m_unlockableDisplays[rung]->GetComponent<engine::RectTransform>());
}
