/*
 * Reads the tuning of one event tier from a JSON map, writes it back under the same keys, and
 * works out the weapon level to show. Load passes a fallback along with each plain key, so a map
 * may name just the values that differ from it. ToDictionary writes out the current values,
 * fallbacks included, which makes its result fit as input for Load. A field added to one of the
 * two must be added to the other under the identical key, or its value is lost on the way through.
 */
#include "liveops/events/EventDifficultyData.h"

#include "content/economy/JsonReads.h"

void EventDifficultyData::Load(const Brenzo::Core::JsonMap& dictionary)
{
    StartingZombieProxy = ReadInteger(dictionary, "StartingZombieProxy", 1);
    ZombieSpawnDelayMultiplier = ReadFloat(dictionary, "ZombieSpawnDelayMultiplier", 1.0f);
    ZombieClumpChanceMultiplier = ReadFloat(dictionary, "ZombieClumpChanceMultiplier", 1.0f);
    ZombieKillPointMultiplierOverride = ReadFloat(dictionary, "ZombieKillPointMultiplierOverride", -1.0f);
    SoftCurrencyPerPointOverride = ReadFloat(dictionary, "SoftCurrencyPerPointOverride", -1.0f);
    SoftCurrencyMaxPerStageOverride = ReadInteger(dictionary, "SoftCurrencyMaxPerStageOverride", -1);
    CompletionRewardAmount = ReadInteger(dictionary, "CompletionRewardAmount", 0);
    // BonusPrize keeps its present content when the key yields no map, unlike the fields around
    // it, which are assigned again on each load.
    if (const Brenzo::Core::JsonMap* prize = ReadMap(dictionary, "BonusPrize"))
        BonusPrize.Load(*prize);
    MaxRevives = ReadInteger(dictionary, "MaxRevives", -1);
    ForcedEquipEnabled = ReadBool(dictionary, "ForcedEquipEnabled", true);
    SquadSavesPerJourney = ReadInteger(dictionary, "SquadSavesPerJourney", 0);
    SquadAbilityCooldown = ReadFloat(dictionary, "SquadAbilityCooldown", -1.0f);
    SquadAbilityInitialCooldown = ReadFloat(dictionary, "SquadAbilityInitialCooldown", -1.0f);
    SquadAbilityDuration = ReadFloat(dictionary, "SquadAbilityDuration", -1.0f);
    LockedByDefault = ReadBool(dictionary, "LockedByDefault", false);
    RecommendedWeaponLevel = ReadInteger(dictionary, "RecommendedWeaponLevel", -1);
    ForceEquipWeaponLevel = ReadInteger(dictionary, "ForceEquipWeaponLevel", 0);
    ForceEquipCompanionLevel = ReadInteger(dictionary, "ForceEquipCompanionLevel", 0);
    WeaponPrize = ReadInteger(dictionary, "WeaponPrize", -1);
    CompanionPrize = ReadInteger(dictionary, "CompanionPrize", -1);
}

Brenzo::Core::JsonMap EventDifficultyData::ToDictionary() const
{
    return {{"StartingZombieProxy", StartingZombieProxy},
            {"ZombieSpawnDelayMultiplier", ZombieSpawnDelayMultiplier},
            {"ZombieClumpChanceMultiplier", ZombieClumpChanceMultiplier},
            {"ZombieKillPointMultiplierOverride", ZombieKillPointMultiplierOverride},
            {"SoftCurrencyPerPointOverride", SoftCurrencyPerPointOverride},
            {"SoftCurrencyMaxPerStageOverride", SoftCurrencyMaxPerStageOverride},
            {"CompletionRewardAmount", CompletionRewardAmount},
            {"BonusPrize", BonusPrize.ToDictionary()},
            {"MaxRevives", MaxRevives},
            {"ForcedEquipEnabled", ForcedEquipEnabled},
            {"SquadSavesPerJourney", SquadSavesPerJourney},
            {"SquadAbilityCooldown", SquadAbilityCooldown},
            {"SquadAbilityInitialCooldown", SquadAbilityInitialCooldown},
            {"SquadAbilityDuration", SquadAbilityDuration},
            {"LockedByDefault", LockedByDefault},
            {"RecommendedWeaponLevel", RecommendedWeaponLevel},
            {"ForceEquipWeaponLevel", ForceEquipWeaponLevel},
            {"ForceEquipCompanionLevel", ForceEquipCompanionLevel},
            {"WeaponPrize", WeaponPrize},
            {"CompanionPrize", CompanionPrize}};
}

// With exactly −1 stored, the level follows from the first stage's cast: a StartingZombieProxy of
// 3 gives 2 × 3 = 6, and the default of 1 gives 2. Another stored number is returned as it is, so
// 5 stays 5.
int EventDifficultyData::GetRecommendedWeaponLevel() const
{
    // Being 64 bits wide, this constant makes the product 64 bits wide too; the cast narrows just
    // the finished result.
    constexpr int64_t PerCast = 2;
    return RecommendedWeaponLevel == -1 ? static_cast<int>(PerCast * StartingZombieProxy) : RecommendedWeaponLevel;
}
