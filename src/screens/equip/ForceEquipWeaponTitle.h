#pragma once

#include "engine/controls/Graphic.h"

/// Says who puts a weapon into the player's hands: an event or a side story.
class ForceEquipWeaponTitle : public engine::Component
{
    ENGINE_TYPE(ForceEquipWeaponTitle, engine::Component)

protected:
    void OnEnable() override;

private:
    engine::Ref<engine::Graphic> m_titleText;
};
