#pragma once

#include "engine/controls/Images.h"

namespace engine
{
class Animator;
class Button;
} // namespace engine
class CompanionDefinition;
class PreRunEquipScreen;

/// The companion's slot: who comes along, or why nobody can.
class LoadoutCompanionItemUI : public engine::Component
{
    ENGINE_TYPE(LoadoutCompanionItemUI, engine::Component)

public:
    void RefreshUI();
    /// −1 for none, also as the forced one.
    static int GetSelectedCompanionIndex(bool companionsAllowed, int forcedIndex);
    engine::Animator* ButtonAnimator() const;

private:
    void ShowEventBonus(const CompanionDefinition* companion, bool isAllowed) const;

    engine::Ref<PreRunEquipScreen> m_preRunEquip;
    engine::Ref<engine::SceneObject> m_companionNoneImage;
    engine::Ref<engine::SpriteImage> m_companionImage; // its parent holds all that tells of the companion
    engine::Ref<engine::Graphic> m_companionName;
    engine::Ref<engine::Graphic> m_companionLevel;
    engine::Ref<engine::Animator> m_buttonAnimator;
    engine::Ref<engine::Button> m_button;
    engine::Ref<engine::SceneObject> m_companionsLockedBG;
    engine::Ref<engine::SceneObject> m_eventBonusValue;
    engine::Ref<engine::SceneObject> m_eventNoBonusValue;
    engine::Ref<engine::Graphic> m_eventBonusText;
    engine::Ref<engine::SceneObject> m_companionsUnavailableNode;
    engine::Ref<engine::SceneObject> m_forceEquipNode;
    engine::Ref<engine::SpriteImage> m_forceEquipCompanionImage;
    engine::Ref<engine::Graphic> m_forceEquipCompanionName;
};
