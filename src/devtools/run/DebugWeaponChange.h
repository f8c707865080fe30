#pragma once

#include "engine/objects/Component.h"

#include <string>
#include <vector>

class DebugTrapezoidDisplay;

/// Puts one weapon after the other into the player's hands, with plus and minus of the keypad. Shows its name in the
/// label beside it.
class DebugWeaponChange : public engine::Component
{
    ENGINE_TYPE(DebugWeaponChange, engine::Component)

public:
    void SetNext() { Step(1); }
    void SetPrevious() { Step(-1); }
    /// On the ground before the player: where the weapon in hand finds its targets. Only some aim that way.
    void ToggleOutlines();

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    /// To the next that can be equipped; none when there is none.
    void Step(int direction);
    void ShowName() const;
    void OutlineWeapon() const;

    std::vector<std::string> m_weapons; // all, by the names of their definitions
    int m_index = 0;
    engine::Ref<DebugTrapezoidDisplay> m_outlinesPrefab;
    engine::Ref<DebugTrapezoidDisplay> m_outlines;
};
