/*
 * Reads, writes, matches and describes a challenge that multiplies the points for certain kills.
 * The challenge type decides which one of four values counts: weapon ID, weapon class, companion
 * index or ammo type. Load and ToDictionary set the other three to their neutral values, and the
 * matching methods and the icon choice build on that. Code that fills the fields by hand should
 * call SetUnusedValuesToDefault once the type is set.
 */
#include "liveops/events/EventChallenge.h"

#include "base/Format.h"
#include "companions/CompanionQueries.h"
#include "content/Definitions.h"
#include "content/companions/CompanionDefinition.h"
#include "content/companions/CompanionSpriteDefinitions.h"
#include "content/economy/JsonReads.h"
#include "content/sprites/ChallengeSpriteDefinition.h"
#include "content/sprites/WeaponSpriteDefinitions.h"
#include "content/weapons/WeaponDefinition.h"
#include "profile/SpecialAmmoHelpers.h"
#include "text/Localisation.h"
#include "weapons/WeaponQueries.h"

void EventChallenge::Load(const Brenzo::Core::JsonMap& dictionary)
{
    m_weaponID = ReadInteger(dictionary, "WeaponID", -1);
    m_weaponClass = ReadEnum(dictionary, "WeaponClass", WeaponClass::NONE);
    m_bonusMultiplier = ReadFloat(dictionary, "Multiplier", 0.0f);
    // The number is cast unchecked. One outside the enumeration matches no type, so the call below
    // clears all four values, GetChallengeString gives "Undefined" and GetSprite gives null.
    m_challengeType = static_cast<EventChallengeType>(ReadInteger(dictionary, "ChallengeType", 0));
    m_companionIndex = ReadInteger(dictionary, "CompanionIndex", -1);
    m_ammoType = ReadEnum(dictionary, "AmmoType", AmmoType::STANDARD);
    // Has to come after the type is read, because the type decides which value survives.
    SetUnusedValuesToDefault();
}

Brenzo::Core::JsonMap EventChallenge::ToDictionary() const
{
    // The clearing is done on a copy, which keeps this method const. The multiplier and the type
    // are never cleared, so they can be taken from the original.
    EventChallenge tidy = *this;
    tidy.SetUnusedValuesToDefault();
    return {{"WeaponID", tidy.m_weaponID},
            {"WeaponClass", tidy.m_weaponClass},
            {"Multiplier", m_bonusMultiplier},
            {"ChallengeType", static_cast<int>(m_challengeType)},
            {"CompanionIndex", tidy.m_companionIndex},
            {"AmmoType", tidy.m_ammoType}};
}

// A Companion challenge with companion 4 and a stray weapon ID 12 keeps the 4 and gets weapon ID
// -1. Calling it again changes nothing more.
void EventChallenge::SetUnusedValuesToDefault()
{
    if (m_challengeType != EventChallengeType::Weapon)
        m_weaponID = -1;
    if (m_challengeType != EventChallengeType::WeaponClass)
        m_weaponClass = WeaponClass::NONE;
    if (m_challengeType != EventChallengeType::Companion)
        m_companionIndex = -1;
    if (m_challengeType != EventChallengeType::Ammo)
        m_ammoType = AmmoType::STANDARD;
}

bool EventChallenge::IsAboutWeapons() const
{
    return m_challengeType == EventChallengeType::Weapon || m_challengeType == EventChallengeType::WeaponClass;
}

bool EventChallenge::IsBonusWeapon(const WeaponDefinition& weapon) const
{
    // The two comparisons can be joined by "or" because at most one of the values is set once the
    // unused ones are cleared. A Weapon challenge for ID 12 has class NONE, so another weapon of
    // the same class doesn't match through its class.
    return m_challengeType != EventChallengeType::Companion &&
           (m_weaponID == weapon.m_weaponIndex || m_weaponClass == weapon.m_class);
}

bool EventChallenge::IsBonusCompanion(const CompanionDefinition& companion) const
{
    return m_challengeType == EventChallengeType::Companion && m_companionIndex == companion.m_companionIndex;
}

bool EventChallenge::IsBonusAmmo(AmmoType ammo) const
{
    return m_challengeType == EventChallengeType::Ammo && m_ammoType == ammo;
}

std::string EventChallenge::GetChallengeString() const
{
    const auto killsOf = [](const std::string& name) {
        return Localisation::TranslateWithParameter("EVENTS_KILLS_OF", name);
    };
    // Each branch also asks for a value other than the neutral one, so a challenge whose own value
    // was never given falls through to "Undefined" instead of looking up a name for -1.
    if (m_challengeType == EventChallengeType::Weapon && m_weaponID != -1)
        return killsOf(Utils::GetWeaponTitle(m_weaponID));
    // The cast puts the class into the key as a number of at least two digits: a class with value
    // 3 asks for WEAPON_CLASS_03_KILLS.
    if (m_challengeType == EventChallengeType::WeaponClass && m_weaponClass != WeaponClass::NONE)
        return Localisation::Translate(base::Format("WEAPON_CLASS_{0,2:00}_KILLS", static_cast<int>(m_weaponClass)));
    if (m_challengeType == EventChallengeType::Companion && m_companionIndex != -1)
        return killsOf(Utils::GetCompanionName(m_companionIndex));
    if (m_challengeType == EventChallengeType::Ammo && m_ammoType != AmmoType::STANDARD)
        return Localisation::Translate(base::Format("AMMO_CLASS_{0}_KILLS", m_ammoType));
    return "Undefined";
}

std::string EventChallenge::GetMultiplier() const
{
    return base::Format("x{0}", m_bonusMultiplier);
}

engine::Sprite* EventChallenge::GetSprite() const
{
    switch (m_challengeType)
    {
    case EventChallengeType::Weapon:
    {
        const WeaponSprites* sprites = Utils::GetWeaponSpritesDefinition().FindById(m_weaponID);
        return sprites ? sprites->DetailsSprite() : nullptr;
    }
    case EventChallengeType::WeaponClass:
    {
        const WeaponSprites* sprites = Utils::GetWeaponSpritesDefinition().FindByClass(m_weaponClass);
        return sprites ? sprites->HUDSprite() : nullptr;
    }
    case EventChallengeType::Companion:
        return Utils::GetCompanionSprites(m_companionIndex).ShareSprite();
    // An ammo challenge names no weapon class, so the assault rifle's picture of that ammo stands
    // for all weapons.
    case EventChallengeType::Ammo:
        return SpecialAmmoHelpers::GetSpecialAmmoSprite(WeaponClass::ASSAULT_RIFLE, m_ammoType, true, false);
    }
    return nullptr;
}

engine::Sprite* EventChallenge::GetIcon() const
{
    // A Weapon challenge has its class cleared to NONE, so the class for the key must come from
    // the weapon's definition. When no definition is found, m_weaponClass is used, which is what a
    // WeaponClass challenge needs.
    const WeaponDefinition* weapon = Utils::GetWeaponDefinition(m_weaponID);
    const std::string key = m_challengeType == EventChallengeType::Companion ? "CHALLENGE_COMPANION"
                            : m_challengeType == EventChallengeType::Ammo
                                ? "CHALLENGE_" + base::EnumToText(m_ammoType)
                                : "CHALLENGE_" + base::EnumToText(weapon ? weapon->m_class : m_weaponClass);
    const ChallengeSpriteDefinition& icons = Utils::GetChallengeSpritesDefinition();
    const ChallengeSprite* icon = icons.FindByKey(key);
    // A key without an icon of its own gets the rifle's. The result is null only if that is
    // missing too or holds no sprite.
    if (!icon)
        icon = icons.FindByKey("CHALLENGE_RIFLE");
    return icon ? icon->m_challengeSprite.get() : nullptr;
}

std::string EventChallenge::ToString() const
{
    switch (m_challengeType)
    {
    case EventChallengeType::Weapon:
        return base::Format("Weapon ID {0, 2:00}  x{1}", m_weaponID, m_bonusMultiplier);
    case EventChallengeType::Companion:
        return base::Format("Companion ID {0, 2:00}  x{1}", m_companionIndex, m_bonusMultiplier);
    case EventChallengeType::Ammo:
        return base::Format("Ammo {0}  x{1}", m_ammoType, m_bonusMultiplier);
    // Takes WeaponClass challenges and also type numbers outside the enumeration.
    default:
        return base::Format("Weapon Class {0}  x{1}", m_weaponClass, m_bonusMultiplier);
    }
}
