/*
 * Draws the companion's slot from the profile and the rules of the coming run. RefreshUI works
 * everything out anew: it picks an index, looks up the companion, switches the nodes for locked,
 * unavailable, forced, empty or chosen, and only then fills in picture, name and level. The slot
 * remembers nothing between calls, so RefreshUI has to follow each change that should be seen.
 */
#include "screens/equip/LoadoutCompanionItemUI.h"

#include "companions/CompanionQueries.h"
#include "content/companions/CompanionSpriteDefinitions.h"
#include "engine/animation/Animator.h"
#include "engine/controls/Selectable.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameParts.h"
#include "liveops/events/SurvivalEventManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/equip/Loadout.h"
#include "screens/equip/PreRunEquipScreen.h"
#include "screens/events/EventBonusUIBadge.h"
#include "text/LocaliseTextExtensions.h"

void LoadoutCompanionItemUI::Describe(engine::TypeBuilder<LoadoutCompanionItemUI>& type)
{
    using Item = LoadoutCompanionItemUI;
    type.Field("m_preRunEquip", &Item::m_preRunEquip)
        .Field("m_companionNoneImage", &Item::m_companionNoneImage)
        .Field("m_companionImage", &Item::m_companionImage)
        .Field("m_companionName", &Item::m_companionName)
        .Field("m_companionLevel", &Item::m_companionLevel)
        .Field("m_buttonAnimator", &Item::m_buttonAnimator)
        .Field("m_button", &Item::m_button)
        .Field("m_companionsLockedBG", &Item::m_companionsLockedBG)
        .Field("m_eventBonusValue", &Item::m_eventBonusValue)
        .Field("m_eventNoBonusValue", &Item::m_eventNoBonusValue)
        .Field("m_eventBonusText", &Item::m_eventBonusText)
        .Field("m_companionsUnavailableNode", &Item::m_companionsUnavailableNode)
        .Field("m_forceEquipNode", &Item::m_forceEquipNode)
        .Field("m_forceEquipCompanionImage", &Item::m_forceEquipCompanionImage)
        .Field("m_forceEquipCompanionName", &Item::m_forceEquipCompanionName);
}

engine::Animator* LoadoutCompanionItemUI::ButtonAnimator() const
{
    return m_buttonAnimator.get();
}

// A forced companion wins even where companions aren't allowed, while the player's own choice
// counts only where they are. That choice is only read here, so it is still there for the next run
// that allows it.
int LoadoutCompanionItemUI::GetSelectedCompanionIndex(bool companionsAllowed, int forcedIndex)
{
    if (forcedIndex >= 0)
        return forcedIndex;
    return companionsAllowed ? Game::Profile().GetValue(ProfileKeys::UISelectedCompanion).ToInt32() : -1;
}

void LoadoutCompanionItemUI::RefreshUI()
{
    const bool isAnyBuilt = Game::Profile().CompanionsBuilt();
    const bool isAllowed = m_preRunEquip->CompanionsAllowed();
    const int forcedIndex = Game::Profile().GetValue(ProfileKeys::RunCompanionSlotForced);
    const int index = GetSelectedCompanionIndex(isAllowed, forcedIndex);
    const CompanionDefinition* companion = index >= 0 ? Utils::GetCompanionDefinition(index) : nullptr;
    // Asks for the definition too, so that an index without a companion shows as an empty slot and
    // not as a forced one.
    const bool isForced = companion && forcedIndex >= 0;

    m_companionsLockedBG->SetActive(!isAnyBuilt);
    // Has to come before the picture for none is switched, as that reads the button's state back:
    // it shows only where the player could pick somebody.
    m_button->SetEnabled(isAllowed && isAnyBuilt);
    m_forceEquipNode->SetActive(isForced);
    m_companionNoneImage->SetActive(!companion && m_button->Enabled());
    m_companionImage->GetObject()->Parent()->SetActive(companion && !isForced);
    m_companionName->GetObject()->SetActive(!isForced);
    m_companionsUnavailableNode->SetActive(!isAllowed);
    ShowEventBonus(companion, isAllowed);
    // Picture, name and level keep their old contents here; the picture's parent is already
    // switched off.
    if (!companion)
        return;
    (isForced ? m_forceEquipCompanionImage : m_companionImage)
        ->SetSprite(Utils::GetCompanionSprites(index).BaseSprite());
    LocaliseTextExtensions::SetText(isForced ? m_forceEquipCompanionName : m_companionName,
                                    Utils::GetCompanionName(index));
    // Levels count from 0 in the data and from 1 on the screen, so level 0 is shown as 1.
    LocaliseTextExtensions::SetText(m_companionLevel, "COMPANION_LEVEL", {Utils::GetCompanionLevel(index, false) + 1});
}

void LoadoutCompanionItemUI::ShowEventBonus(const CompanionDefinition* companion, bool isAllowed) const
{
    // Where this is false the multiplier stays 0 and both bonus nodes are hidden, whoever is in
    // the slot.
    const bool counts = isAllowed && Loadout::IsEventRun() && !Game::Events().IsSideStoryEvent();
    const float multiplier =
        counts && companion ? Game::Events().EventProgress().GetMultiplierForCompanion(*companion).multiplier : 0.0f;
    LocaliseTextExtensions::SetText(m_eventBonusText, EventBonusUIBadge::MultiplierText(multiplier));
    // 1.5 shows the bonus, exactly 1 shows the node for no bonus. An empty slot in an event counts
    // as 0 and so shows that node too.
    m_eventBonusValue->SetActive(multiplier > 1.0f);
    m_eventNoBonusValue->SetActive(counts && multiplier <= 1.0f);
}
