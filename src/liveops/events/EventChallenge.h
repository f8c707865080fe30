#pragma once

#include "base/Enum.h"
#include "content/weapons/AmmoType.h"
#include "content/weapons/WeaponKinds.h"
#include "core/json/JsonValue.h"

#include <string>

namespace engine
{
class Sprite;
}
class CompanionDefinition;
class WeaponDefinition;

/// Kills that are worth several times their points in an event: those by one weapon, class, companion or ammunition.
struct EventChallenge
{
    enum class EventChallengeType : int32_t
    {
        Weapon,
        WeaponClass,
        Companion,
        Ammo,
    };
    ENUM_NAMES_IN_CLASS(EventChallengeType, Weapon, WeaponClass, Companion, Ammo)

    void Load(const Brenzo::Core::JsonMap& dictionary);
    Brenzo::Core::JsonMap ToDictionary() const;
    /// Clears what only the other types look at.
    void SetUnusedValuesToDefault();

    /// A weapon or a class of them.
    bool IsAboutWeapons() const;
    bool IsBonusWeapon(const WeaponDefinition& weapon) const;
    bool IsBonusCompanion(const CompanionDefinition& companion) const;
    bool IsBonusAmmo(AmmoType ammo) const;

    /// "Postman kills", in the player's language.
    std::string GetChallengeString() const;
    /// "x1.5"
    std::string GetMultiplier() const;
    engine::Sprite* GetSprite() const;
    /// A plain one for lists, as the challenges of a stage have it.
    engine::Sprite* GetIcon() const;
    std::string ToString() const;

    int m_weaponID = -1;
    WeaponClass m_weaponClass = WeaponClass::NONE;
    float m_bonusMultiplier = 3.0f;
    int m_companionIndex = -1;
    EventChallengeType m_challengeType = EventChallengeType::Weapon;
    AmmoType m_ammoType = AmmoType::STANDARD;
};
