#pragma once

#include "content/weapons/WeaponDefinition.h"
#include "engine/objects/Component.h"

#include <vector>

/// For those who tune weapons: outlines on the ground where one that aims with trapezoids finds its targets.
class DebugTrapezoidDisplay : public engine::Component
{
    ENGINE_TYPE(DebugTrapezoidDisplay, engine::Component)

public:
    void SetWeaponDefiniton(WeaponDefinition* weapon);

protected:
    void OnStart() override { Show(); }

private:
    void Show();

    engine::Ref<WeaponDefinition> m_weaponDefinition;
    int m_level = -1; // beyond either end: the first or last
    bool m_showInGame = false;

    std::vector<engine::Ref<engine::SceneObject>> m_outlines;
};
