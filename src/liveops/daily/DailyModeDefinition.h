#pragma once

#include "base/DateTime.h"
#include "base/Enum.h"
#include "content/challenges/ChallengeDefinition.h"
#include "engine/maths/Colour.h"
#include "profile/prizes/Prize.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

class DailyDifficultyMultiplierDefinition;

/// How dear the parts of a weapon are.
enum class WeaponPartCostTier : int32_t
{
    Tier1,
    Tier2,
    Tier3,
    Tier4,
};
ENUM_NAMES(WeaponPartCostTier, Tier1, Tier2, Tier3, Tier4)

/// A day of the daily mode: its level, its goals and what they bring.
class DailyModeDefinition
{
    ENGINE_RECORD(DailyModeDefinition)

public:
    struct UpsellPurchase
    {
        ENGINE_RECORD(UpsellPurchase)

        std::string PurchaseID;
        std::string PurchaseDetails;
        std::string RewardOverride;
    };

    enum class RewardType : int32_t
    {
        Weapon,
        Dog,
    };
    ENUM_NAMES_IN_CLASS(RewardType, Weapon, Dog)

    /// Which day was chosen for a date, as the profile keeps it.
    struct DayProfileValue
    {
        std::string Serialize() const;
        static std::optional<DayProfileValue> Deserialize(const std::string& text);

        base::DateTime Date;
        int Index = 0;
    };

    /// Its goals count metres; those of other days count kills.
    bool CountsDistance() const;
    /// Of a goal, with the weapon filled in that parts without one are for. None when the goal has no prize.
    std::shared_ptr<const Prize> GetPrize(int index) const;

    bool m_enabled = true;
    int m_Index = 0; // unique; the profile names the day by it
    std::string m_stageName;
    std::string m_stageHeaderName;
    AmmoType m_specialAmmo = AmmoType::STANDARD;
    std::string m_zombieSpawnDefinition = "None"; // in place of the level's own
    std::string m_weaponSpawnDefinition = "None";
    engine::Ref<DailyDifficultyMultiplierDefinition> m_difficultyMultiplier;
    std::string m_lightingDef = "None";
    std::vector<ChallengeDefinition> m_goalData;
    std::vector<std::shared_ptr<Prize>> m_completionPrizes; // for each goal
    std::string m_upsellTitle;
    std::string m_upsellTriggerIDOverride;
    std::vector<UpsellPurchase> m_upsellPurchasables;
    std::string m_backgroundSpriteName;
    std::string m_backgroundPrefabOverride;
    engine::Colour m_backgroundTint = engine::Colour::White();
    int m_primaryWeaponAmmoOverride = 0;
    int m_primaryWeaponLevelOverride = -1; // −1: the player's own
    int m_companionLevelOverride = -1;
    int m_companionSquadIndex = 0; // of the companion that the day is about
    std::string m_proxyZombiesResourceOverride;
    WeaponPartCostTier m_upsellCostTier = WeaponPartCostTier::Tier1;
    RewardType m_rewardType = RewardType::Weapon;
    std::string m_eventLogoLabel;
    std::string m_characterOverride;
    std::string m_prefabUIName;
    bool m_isZQ1Mode = false;
    bool m_useGravestones = false;
};

/// What it costs to get a day's weapon sooner.
struct DailyModeUpsellData
{
    ENGINE_RECORD(DailyModeUpsellData)

    int m_rounding = 10; // prices are multiples of it; −1: as they come
    int m_numFreePerks = 10;
    float m_costPerSoftCurrency = 0.1f;
};

struct DailyModeWeeklyMilestone
{
    ENGINE_RECORD(DailyModeWeeklyMilestone)

    int m_goalsNeeded = 0;
    std::shared_ptr<Prize> m_prize;
};
