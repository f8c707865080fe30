#pragma once

#include "base/Enum.h"
#include "content/weapons/AmmoType.h"
#include "content/weapons/WeaponKinds.h"
#include "engine/assets/Asset.h"

#include <cstdint>
#include <string>
#include <vector>

/// A task for one run: so many kills of a kind, a distance, things to collect. All that is set has to hold.
class ChallengeDefinition
{
    ENGINE_RECORD(ChallengeDefinition)

public:
    enum class ChallengeAction : int32_t
    {
        KILL,
        COLLECT,
        SURVIVE,
        GLANCE,
        DISTANCE,
    };
    ENUM_NAMES_IN_CLASS(ChallengeAction, KILL, COLLECT, SURVIVE, GLANCE, DISTANCE)

    enum class ChallengeTarget : int32_t
    {
        NONE,
        ZOMBIE,
        BARREL,
        WEAPON_CRATE,
        COLLECTIBLE,
        WAYPOINT,
    };
    ENUM_NAMES_IN_CLASS(ChallengeTarget, NONE, ZOMBIE, BARREL, WEAPON_CRATE, COLLECTIBLE, WAYPOINT)

    enum class ChallengeAmountType : int32_t
    {
        GREATER_THAN_OR_EQUAL_TO,
        EQUAL_TO,
        LESS_THAN_OR_EQUAL_TO, // judged at the end of the run
    };
    ENUM_NAMES_IN_CLASS(ChallengeAmountType, GREATER_THAN_OR_EQUAL_TO, EQUAL_TO, LESS_THAN_OR_EQUAL_TO)

    enum class ChallengeDamageSource : int32_t
    {
        NONE,
        WEAPON,
        GRENADE,
        COMPANION,
        BARREL,
        SHANK,
        ATTACHED_GRENADE,
    };
    ENUM_NAMES_IN_CLASS(ChallengeDamageSource, NONE, WEAPON, GRENADE, COMPANION, BARREL, SHANK, ATTACHED_GRENADE)

    /// In the player's language, with its numbers.
    std::string GetTranslatedDescription() const;

    void OnAfterLoad();

    int m_index = 0; // unique; stages name it
    std::string m_category = "General";
    std::string m_debugDescription;
    std::string m_stringKey; // of the description
    ChallengeAction m_action = ChallengeAction::KILL;
    int m_count = -1; // kills with one shot, or metres to run
    bool m_zombieRunning = false;
    bool m_zombieArmoured = false;
    ChallengeTarget m_target = ChallengeTarget::NONE;
    std::string m_zombieType = "None"; // how the name of the zombie's definition begins
    ChallengeAmountType m_amountType = ChallengeAmountType::GREATER_THAN_OR_EQUAL_TO;
    int m_repetitions = 1;
    float m_rangeSeconds = -1.0f; // within so many seconds, if above 0
    ChallengeDamageSource m_damageSource = ChallengeDamageSource::NONE;
    std::string m_weapon = "Any"; // name of its definition
    WeaponClass m_weaponClass = WeaponClass::NONE;
    WeaponWeight m_weaponWeight = WeaponWeight::NONE;
    AmmoType m_ammoType = AmmoType::STANDARD;
    bool m_criticalHit = false;
    bool m_lastBullet = false;
    bool m_singleClip = false; // a reload or another weapon starts it anew
    bool m_glancingResets = false;
    bool m_missingResets = false;
    bool m_pointBlank = false;
    std::string m_waypointTag = "None";
    float m_points = 0.0f;
};

class ChallengeDefinitions : public engine::DataAsset
{
    ENGINE_TYPE(ChallengeDefinitions, engine::DataAsset)

public:
    /// None when no challenge has this number.
    const ChallengeDefinition* GetChallenge(int index) const;

    std::vector<ChallengeDefinition> m_challenges;
};
