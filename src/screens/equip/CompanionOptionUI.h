/*
 * Declares the card that shows one companion in the selector's list. The selector creates it,
 * calls Init once, and then calls RefreshUI whenever the card has to show current data or another
 * companion.
 */
#pragma once

#include "engine/controls/Images.h"
#include "engine/controls/Pointer.h"

#include <vector>

namespace engine
{
class Animator;
class Button;
class Slider;
} // namespace engine
class CompanionDefinition;
class CompanionSelectorUI;

/// A companion's card in the selector: who it is, what it can do, and the button that takes it along. Touched anywhere,
/// it presses that button.
class CompanionOptionUI : public engine::Component,
                          public engine::PointerDownHandler,
                          public engine::PointerUpHandler,
                          public engine::PointerClickHandler
{
    ENGINE_TYPE(CompanionOptionUI, engine::Component)

public:
    // Call before the button can be pressed: ButtonOnClick reports to this selector.
    void Init(CompanionSelectorUI& selector);
    void RefreshUI(const CompanionDefinition& companion);
    // Changes only the animator, not which companion is selected in the profile.
    void SetFocused(bool isFocused) const;
    void ButtonOnClick();

    void PointerDown(const engine::PointerEvent& event) override;
    void PointerUp(const engine::PointerEvent& event) override;
    void PointerClicked(const engine::PointerEvent& event) override;

    engine::Ref<engine::Animator> ChooseBtnAnimator;

private:
    // Levels from 0.
    void ShowLevel(int level) const;
    // Like the other Show methods, it reads m_companionDefinition, so it may run only once
    // RefreshUI has set that.
    void ShowSkill(int level) const;
    void ShowAttackSpeed(int level) const;
    void ShowEventBonus() const;
    // Asks the profile on each call, so the answer is right even if the companion was adopted
    // after the last refresh.
    bool IsAdopted() const;
    engine::Button& ChooseButton() const;

    engine::Ref<engine::SpriteImage> m_companionImage;
    engine::Ref<engine::Graphic> m_companionNameText;
    engine::Ref<engine::Graphic> m_companionLevelText;
    engine::Ref<engine::Slider> m_companionLevelProgressSlider;
    // Hidden at the highest level, where there is no next level to progress to.
    engine::Ref<engine::SceneObject> m_companionLevelBarParent;
    engine::Ref<engine::Graphic> m_skillDescText;
    engine::Ref<engine::Graphic> m_skillTitleText;
    engine::Ref<engine::Graphic> m_skillLevelCurrentText;
    engine::Ref<engine::Graphic> m_skillLevelMaxText;
    engine::Ref<engine::SpriteImage> m_skillLevelProgressImage;
    engine::Ref<engine::Graphic> m_zombiePrefText;
    engine::Ref<engine::Graphic> m_attackSpeedCurrentText;
    engine::Ref<engine::Graphic> m_attackSpeedMaxText;
    engine::Ref<engine::SpriteImage> m_attackSpeedProgressImage;
    // RefreshUI gives all of them the same text.
    std::vector<engine::Ref<engine::Graphic>> m_buttonTexts;
    // RefreshUI shows exactly one of this and m_unselectedNode.
    engine::Ref<engine::SceneObject> m_selectedNode;
    engine::Ref<engine::SceneObject> m_unselectedNode;
    engine::Ref<engine::Animator> m_companionAnimator;
    engine::Ref<engine::SceneObject> m_bonus;
    engine::Ref<engine::Graphic> m_bonusValueText;
    engine::Ref<engine::SceneObject> m_skillDataArea;

    // Empty until Init.
    engine::Ref<CompanionSelectorUI> m_companionSelector;
    // Empty until the first RefreshUI and replaced by each later one, since the selector ties
    // cards to places in its sorted list, not to companions.
    engine::Ref<const CompanionDefinition> m_companionDefinition;
};
