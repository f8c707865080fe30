#pragma once

#include "profile/GameMode.h"
#include "weapons/WeaponComponent.h"

/// Shows a part of a weapon in one mode of the game only.
class EnableNodeBasedOnMode : public WeaponComponent
{
    ENGINE_TYPE(EnableNodeBasedOnMode, WeaponComponent)

protected:
    void OnEnable() override;

private:
    engine::Ref<engine::SceneObject> m_node;
    GameMode m_mode = GameMode::Story;
};
