#pragma once

#include "engine/objects/Component.h"

#include <vector>

namespace engine
{
class RectTransform;
}
class HUDAbilityButton;

/// The buttons for what the squad can do when the player says so. There are as many places for them as the display has
/// holders.
class SquadAbilityHUDButtons : public engine::Component
{
    ENGINE_TYPE(SquadAbilityHUDButtons, engine::Component)

public:
    /// For the squad as it is now.
    void InitSquadUI();
    void SetAbilityButtonsState(bool shown) const;
    /// The squad can save the player now.
    void CallOut(bool callOut) const;
    int ButtonCount() const { return static_cast<int>(m_abilityButtons.size()); }
    void PressButton(int index) const;

private:
    void RemoveButtons();
    void ShowKeysUpTo(const engine::SceneObject& holder) const;

    std::vector<engine::Ref<engine::SceneObject>> m_squadAbilityUIHolders;
    engine::Ref<engine::SceneObject> m_keys;
    engine::Ref<engine::RectTransform> m_sharedKey; // as wide as the buttons' middles are apart
    std::vector<engine::Ref<HUDAbilityButton>> m_abilityButtons;
};
