#pragma once

#include "core/json/JsonValue.h"
#include "profile/prizes/Prize.h"

/// One tier of an event: how much harder it is, and what it brings. Negative values leave things as they are.
struct EventDifficultyData
{
    /// As WeaponPrize: the journey ends with a crate.
    static constexpr int LockboxPrize = -2;

    void Load(const Brenzo::Core::JsonMap& dictionary);
    Brenzo::Core::JsonMap ToDictionary() const;

    /// The one to show, from 1.
    int GetRecommendedWeaponLevel() const;

    int StartingZombieProxy = 1; // the cast of the first stage, from 1
    float ZombieSpawnDelayMultiplier = 1.0f;
    float ZombieClumpChanceMultiplier = 1.0f;
    float ZombieKillPointMultiplierOverride = -1.0f;
    float SoftCurrencyPerPointOverride = -1.0f;
    int SoftCurrencyMaxPerStageOverride = -1;
    int WeaponPrize = -1;
    int CompanionPrize = -1;
    int CompletionRewardAmount = 0; // prizes in the last crate
    Prize BonusPrize;               // none while its quantity is 0
    int MaxRevives = -1;
    bool ForcedEquipEnabled = true;
    int SquadSavesPerJourney = 0;
    float SquadAbilityCooldown = -1.0f; // seconds, like the next two
    float SquadAbilityInitialCooldown = -1.0f;
    float SquadAbilityDuration = -1.0f;
    bool LockedByDefault = false; // until the tier below is complete
    int RecommendedWeaponLevel = -1;
    int ForceEquipWeaponLevel = -1; // from 1
    int ForceEquipCompanionLevel = -1;
};
