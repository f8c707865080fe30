#pragma once

#include "engine/objects/Component.h"

#include <vector>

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

    std::vector<engine::Ref<engine::SceneObject>> m_squadAbilityUIHolders;
    std::vector<engine::Ref<HUDAbilityButton>> m_abilityButtons;
};
