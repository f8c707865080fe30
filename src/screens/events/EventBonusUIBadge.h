#pragma once

#include "content/weapons/AmmoType.h"
#include "engine/controls/Graphic.h"

#include <string>

class WeaponDefinition;

/// "3x" on a weapon or an ammunition whose kills count more in the event that is played.
class EventBonusUIBadge
{
    ENGINE_RECORD(EventBonusUIBadge)

public:
    void Initialise(const WeaponDefinition* weapon) const;
    void Initialise(AmmoType ammo) const;
    /// Hides the half that is there.
    bool IsDataMissing() const;

    static std::string MultiplierText(float multiplier);

private:
    void Show(float multiplier) const;

    engine::Ref<engine::SceneObject> m_eventBonusValue;
    engine::Ref<engine::Graphic> m_eventBonusText;
};
