#pragma once

#include "engine/controls/Images.h"

#include <optional>

class WeaponDefinition;

/// A weapon's level on its card, and how far it is to the next. Small cards have no bar.
class WeaponLevelUI
{
    ENGINE_RECORD(WeaponLevelUI)

public:
    void Init(const WeaponDefinition& weapon, bool isTrialWeapon) const;
    /// The level at which the event lends its weapons.
    void InitTrialWeapon() const;

    std::optional<int> ForcedLevel; // shown in place of the player's

private:
    void SetLevelText(int level, bool isMax) const;
    void ShowBar(bool hasBorder, float fill) const;

    engine::Ref<engine::SceneObject> m_partsNeededBarBorder;
    engine::Ref<engine::SpriteImage> m_partsNeededBar;
    engine::Ref<engine::Graphic> m_leveltext;
    bool m_numberOnly = false;
};
