#pragma once

#include "ui/hud/weapons/HUDIcon.h"

#include <string>
#include <vector>

class PlayerAttack;

/// Shows which kind of grenades the player has. Levels may give their own, which are known by their template's name.
class GrenadeUIIcons : public engine::Component
{
    ENGINE_TYPE(GrenadeUIIcons, engine::Component)

public:
    /// Empty for the usual ones.
    void SetRegularIcon(const std::string& id);
    void SetGrenadeCount(int count);
    void SetEnabled(bool enabled);

private:
    void Refresh() const;
    bool WeaponAllowsGrenades() const;

    bool m_isPreRunEquip = false; // on the screen where weapons are chosen, which shows the kind whatever the number
    std::vector<engine::Ref<engine::SceneObject>> m_grenadeButtons;
    std::vector<HUDIcon> m_regularGrenades;
    engine::Ref<PlayerAttack> m_playerAttack;
    std::string m_currentRegularID;
    std::string m_currentAttachmentID;
    int m_currentGrenadeCount = 0;
    bool m_enabled = true;
};
