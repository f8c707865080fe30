#pragma once

#include "content/weapons/AmmoType.h"
#include "content/weapons/WeaponKinds.h"
#include "engine/assets/Asset.h"
#include "engine/objects/Ref.h"

#include <vector>

namespace engine
{
class Sprite;
}

/// The icons of a kind of ammunition in weapons of a class.
struct WeaponPerkSpritesDefinition
{
    ENGINE_RECORD(WeaponPerkSpritesDefinition)

    ::WeaponClass WeaponClass = ::WeaponClass::NONE;
    ::AmmoType AmmoType = ::AmmoType::STANDARD;
    engine::Ref<engine::Sprite> m_menuSprite;
    engine::Ref<engine::Sprite> m_menuUnavailableSprite;
    engine::Ref<engine::Sprite> m_hudSprite;
};

class WeaponPerkSpritesDefinitions : public engine::DataAsset
{
    ENGINE_TYPE(WeaponPerkSpritesDefinitions, engine::DataAsset)

public:
    /// An entry of the class NONE serves all classes. The default, and an error in the log, for what has no icons.
    const WeaponPerkSpritesDefinition& FindSpritesDefinition(WeaponClass weaponClass, AmmoType ammo) const;
    engine::Sprite* GetMenuSprite(WeaponClass weaponClass, AmmoType ammo, bool unavailable) const;
    engine::Sprite* GetHUDSprite(WeaponClass weaponClass, AmmoType ammo) const;

    std::vector<WeaponPerkSpritesDefinition> m_definitions; // the first is the default
};
