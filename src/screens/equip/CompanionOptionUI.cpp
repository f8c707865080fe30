/*
 * Fills one companion's card from its definition and the player's profile, and turns a press into
 * a choice or a request to get the companion. Init supplies the selector that ButtonOnClick
 * reports to, and RefreshUI stores the definition that the other methods read, so both must come
 * before a press. RefreshUI works out the level once and hands it to the methods that draw level,
 * skill and attack speed. Pointer events on the card are passed to its button.
 */
#include "screens/equip/CompanionOptionUI.h"

#include "companions/CompanionQueries.h"
#include "content/companions/CompanionSpriteDefinitions.h"
#include "engine/animation/Animator.h"
#include "engine/controls/Selectable.h"
#include "engine/controls/Slider.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameParts.h"
#include "liveops/events/SurvivalEventManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/equip/CompanionSelectorUI.h"
#include "screens/equip/Loadout.h"
#include "screens/equip/PreRunEquipScreen.h"
#include "screens/events/EventBonusUIBadge.h"
#include "text/LocaliseTextExtensions.h"

#include <algorithm>

void CompanionOptionUI::Describe(engine::TypeBuilder<CompanionOptionUI>& type)
{
    using Card = CompanionOptionUI;
    type.Field("m_companionImage", &Card::m_companionImage)
        .Field("m_companionNameText", &Card::m_companionNameText)
        .Field("m_companionLevelText", &Card::m_companionLevelText)
        .Field("m_companionLevelProgressSlider", &Card::m_companionLevelProgressSlider)
        .Field("m_companionLevelBarParent", &Card::m_companionLevelBarParent)
        .Field("m_skillDescText", &Card::m_skillDescText)
        .Field("m_skillTitleText", &Card::m_skillTitleText)
        .Field("m_skillLevelCurrentText", &Card::m_skillLevelCurrentText)
        .Field("m_skillLevelMaxText", &Card::m_skillLevelMaxText)
        .Field("m_skillLevelProgressImage", &Card::m_skillLevelProgressImage)
        .Field("m_zombiePrefText", &Card::m_zombiePrefText)
        .Field("m_attackSpeedCurrentText", &Card::m_attackSpeedCurrentText)
        .Field("m_attackSpeedMaxText", &Card::m_attackSpeedMaxText)
        .Field("m_attackSpeedProgressImage", &Card::m_attackSpeedProgressImage)
        .Field("m_buttonTexts", &Card::m_buttonTexts)
        .Field("m_selectedNode", &Card::m_selectedNode)
        .Field("m_unselectedNode", &Card::m_unselectedNode)
        .Field("m_companionAnimator", &Card::m_companionAnimator)
        .Field("ChooseBtnAnimator", &Card::ChooseBtnAnimator)
        .Field("m_bonus", &Card::m_bonus)
        .Field("m_bonusValueText", &Card::m_bonusValueText)
        .Field("m_skillDataArea", &Card::m_skillDataArea)
        .Method("ButtonOnClick", &Card::ButtonOnClick);
}

void CompanionOptionUI::Init(CompanionSelectorUI& selector)
{
    m_companionSelector = &selector;
}

void CompanionOptionUI::SetFocused(bool isFocused) const
{
    m_companionAnimator->SetBool("Focus", isFocused);
}

bool CompanionOptionUI::IsAdopted() const
{
    // Levels count from 0, so a companion at level 0 is already adopted and a negative level means
    // it isn't.
    return Game::Profile().GetCompanionLevel(m_companionDefinition->m_companionIndex) >= 0;
}

void CompanionOptionUI::RefreshUI(const CompanionDefinition& companion)
{
    // Stored first, because the Show methods and IsAdopted below take the companion from here.
    m_companionDefinition = &companion;
    const int index = companion.m_companionIndex;
    m_companionImage->SetSprite(Utils::GetCompanionSprites(index).BaseSprite());
    LocaliseTextExtensions::SetText(m_companionNameText, Utils::GetCompanionName(index));
    LocaliseTextExtensions::SetText(m_zombiePrefText,
                                    Utils::GetCompanionZombiePrefText(companion.m_companionAttackPreference));
    // A companion not yet adopted has a negative level. Raising it to 0 makes the card show the
    // figures of the first level and keeps a negative number out of the level queries.
    const int level = std::max(Utils::GetCompanionLevel(index, false), 0);
    ShowLevel(level);
    ShowSkill(level);
    ShowAttackSpeed(level);
    ShowEventBonus();

    const bool isSelected = Game::Profile().GetValue(ProfileKeys::UISelectedCompanion).ToInt32() == index;
    m_selectedNode->SetActive(isSelected);
    m_unselectedNode->SetActive(!isSelected);
    // Being selected is tested before being adopted, so the current companion reads
    // "GENERAL_CURRENT" and not "GENERAL_SELECT".
    for (const auto& text : m_buttonTexts)
        LocaliseTextExtensions::SetText(text, isSelected    ? "GENERAL_CURRENT"
                                              : IsAdopted() ? "GENERAL_SELECT"
                                                            : "GET_COMPANION");
}

void CompanionOptionUI::ShowLevel(int level) const
{
    const CompanionDefinition& companion = *m_companionDefinition;
    // Levels start at 0, so with 10 levels the highest is 9, and 9 + 1 == 10 hides the progress
    // bar.
    const bool isMax = level + 1 == companion.NumCompanionLevels();
    m_companionLevelBarParent->SetActive(!isMax);
    m_companionLevelProgressSlider->SetValue(Loadout::ShareOf(Utils::GetCompanionLevelProgression(companion, true),
                                                              Utils::GetCompanionLevelTarget(companion, true)));
    // Players see levels from 1: level 0 is shown as 1.
    LocaliseTextExtensions::SetText(m_companionLevelText, isMax ? "COMPANION_LEVEL_MAX" : "COMPANION_LEVEL",
                                    {level + 1});
}

void CompanionOptionUI::ShowSkill(int level) const
{
    const CompanionDefinition& companion = *m_companionDefinition;
    const CompanionSkill* skill = Utils::GetCompanionSkills()->GetSkill(companion.m_skillIndex);
    // Set either way, because a card can be refreshed with another companion: one without a skill
    // hides the area, the next with a skill brings it back.
    m_skillDataArea->SetActive(skill != nullptr);
    if (!skill)
        return;
    const CompanionSkill::Data now = Utils::GetSkillDataForLevel(companion, level);
    m_skillLevelProgressImage->SetFillAmount(now.Progress);
    LocaliseTextExtensions::SetText(m_skillLevelCurrentText, now.UIString);
    // The last level is one less than their number, so 10 levels give the text of level 9.
    LocaliseTextExtensions::SetText(
        m_skillLevelMaxText, Utils::GetSkillDataForLevel(companion, companion.NumCompanionLevels() - 1).UIString);
    LocaliseTextExtensions::SetText(m_skillDescText, skill->DescStringKey);
    LocaliseTextExtensions::SetText(m_skillTitleText, skill->TitleStringKey);
}

void CompanionOptionUI::ShowAttackSpeed(int level) const
{
    const int rating = Utils::GetCompanionAttackSpeed(*m_companionDefinition, level);
    const int most = Utils::GetCompanionMaxAttackSpeed(*m_companionDefinition);
    LocaliseTextExtensions::SetText(m_attackSpeedCurrentText, std::to_string(rating));
    LocaliseTextExtensions::SetText(m_attackSpeedMaxText, std::to_string(most));
    // The bar shows the rating at this level against the maximum of the same companion.
    m_attackSpeedProgressImage->SetFillAmount(Loadout::ShareOf(rating, most));
}

void CompanionOptionUI::ShowEventBonus() const
{
    // Outside an event run the badge is hidden and event progress isn't asked at all.
    if (!Loadout::IsEventRun())
        return m_bonus->SetActive(false);
    const float multiplier =
        Game::Events().EventProgress().GetMultiplierForCompanion(*m_companionDefinition).multiplier;
    // A multiplier of 1 changes nothing, so it gets no badge, while 1.5 does. The text is written
    // in both cases.
    m_bonus->SetActive(multiplier > 1.0f);
    LocaliseTextExtensions::SetText(m_bonusValueText, EventBonusUIBadge::MultiplierText(multiplier));
}

void CompanionOptionUI::ButtonOnClick()
{
    // An adopted companion is reported to the selector, which closes the list. For another, the
    // equip screen above this card in the hierarchy is asked to take over; if there is none, that
    // step is skipped.
    if (IsAdopted())
        m_companionSelector->OnCompanionSelectionFinished(m_companionDefinition->m_companionIndex);
    else if (auto* screen = GetComponentInParents<PreRunEquipScreen>())
        screen->GetCampanionOnClick();
    // Turned off after either branch. The next RefreshUI sets it again from the profile.
    m_selectedNode->SetActive(false);
}

engine::Button& CompanionOptionUI::ChooseButton() const
{
    // The button must sit on the same object as ChooseBtnAnimator.
    return *ChooseBtnAnimator->GetComponent<engine::Button>();
}

void CompanionOptionUI::PointerDown(const engine::PointerEvent& event)
{
    // Down, up and click are all forwarded, so that the button goes through a whole press as if it
    // had been touched itself.
    ChooseButton().PointerDown(event);
}

void CompanionOptionUI::PointerUp(const engine::PointerEvent& event)
{
    ChooseButton().PointerUp(event);
}

void CompanionOptionUI::PointerClicked(const engine::PointerEvent& event)
{
    ChooseButton().PointerClicked(event);
}
