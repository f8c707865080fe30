#pragma once

#include "engine/objects/Component.h"

#include <string>
#include <vector>

/// Puts one weapon after the other into the player's hands, with plus and minus of the keypad. Shows its name in the
/// label beside it.
class DebugWeaponChange : public engine::Component
{
    ENGINE_TYPE(DebugWeaponChange, engine::Component)

public:
    void SetNext() { Step(1); }
    void SetPrevious() { Step(-1); }

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    /// To the next that can be equipped; none when there is none.
    void Step(int direction);
    void ShowName() const;

    std::vector<std::string> m_weapons; // all, by the names of their definitions
    int m_index = 0;
};
