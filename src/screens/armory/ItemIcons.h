#pragma once

#include "engine/controls/Images.h"

class GachaAmmoDefinition;
class WeaponDefinition;

/// A weapon's blueprint, with its name.
class BlueprintIconUI : public engine::Component
{
    ENGINE_TYPE(BlueprintIconUI, engine::Component)

public:
    void Init(const WeaponDefinition& weapon);

private:
    engine::Ref<engine::SpriteImage> m_blueprintImage;
    engine::Ref<engine::Graphic> m_weaponText;
};

/// A special ammunition, with its name.
class PerkIconUI : public engine::Component
{
    ENGINE_TYPE(PerkIconUI, engine::Component)

public:
    void Init(const GachaAmmoDefinition& ammo);

private:
    engine::Ref<engine::SpriteImage> m_perkImage;
    engine::Ref<engine::Graphic> m_perkText; // optional
};
