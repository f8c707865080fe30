#pragma once

#include "base/Enum.h"
#include "liveops/events/EventChallenge.h"
#include "liveops/events/EventWeaponLoadout.h"
#include "profile/prizes/Prize.h"

#include <memory>
#include <string>
#include <vector>

/// The model of a crate that an event gives.
enum class PrizeGraphic : int32_t
{
    None,
    Small,
    Medium,
    Large,
    Items,
    Treats,
    VIP,
};
ENUM_NAMES(PrizeGraphic, None, Small, Medium, Large, Items, Treats, VIP)

/// One stage of an event's journey: its level, what it changes there, what it demands, and what it brings.
struct EventStageDefinition
{
    enum class StageLockboxType : int32_t
    {
        None,
        EventWeapons, // drawn from the prizes of the event
        Custom,       // the stage's own prizes
        GachaBox,     // a named crate
    };
    /// What the stage's node on the map shows.
    enum class IconOverride : int32_t
    {
        None,
        ForceEquipWeapon,
        ForceEquipCompanion,
        Flashlight,
        NoIcon,
    };
    ENUM_NAMES_IN_CLASS(IconOverride, None, ForceEquipWeapon, ForceEquipCompanion, Flashlight, NoIcon)

    void Load(const Brenzo::Core::JsonMap& dictionary);
    /// First drops what its type of crate does not use, so that reading finds the same type.
    Brenzo::Core::JsonMap ToDictionary();

    /// Whether completing it brings a milestone crate.
    bool HasStageLockbox() const;
    /// The crate at the end of a journey is as large as the chosen tier says.
    int NumGachaPrizesMin() const;
    /// Money is not counted.
    int PrizesTotalQuantity() const;
    /// Text key for what the crate holds; empty where that is drawn from the prizes of the event.
    std::string_view ContentName() const;

    bool HasForceEquippedCompanion() const { return m_companionSlot != -1; }
    bool HasForceEquippedWeapon() const;
    bool IsWeaponForceEquippedAtSlot(int slot) const;

    /// "Levels/Road" for "Assets/Resources/Levels/Road.asset"; empty for what lies in no such folder.
    static std::string AssetPathToResourcesPath(std::string_view path);

    int m_pointsForCompletion = 0;
    float m_killPointsMultiplier = 1.0f;
    std::string m_stageName; // of its level
    std::string m_stageHeaderName;
    bool m_skipPreRunEquip = false;
    bool m_skipStageResults = false;

    // In place of the level's own
    std::string m_zombieSpawnDefinition = "None";
    std::string m_zombieProxyResource = "None";
    std::string m_weaponSpawnDefinition = "None";
    std::string m_lightingDef = "None";
    std::string m_characterOverride;

    // Equipment
    std::vector<int> m_weaponSlots; // the weapon that each slot must hold; negative: any
    bool m_forceEquipWeaponLevel = false;
    int m_companionSlot = -1;
    int m_recommendedWeaponLevel = 2; // from 1
    bool m_enableWeaponLoadout = false;
    EventWeaponLoadout m_weaponLoadout;
    bool m_overrideGrenades = false;
    int m_grenadeCount = 0;

    // Its crate
    StageLockboxType TypeOfStageLockbox = StageLockboxType::None;
    std::vector<std::shared_ptr<Prize>> Prizes;
    std::string m_gachaID;
    int NumPrizes = 0;
    int m_numGachaPrizesMin = -1;
    int m_numGachaPrizesMax = -1;
    PrizeGraphic m_prizeGraphic = PrizeGraphic::None;
    bool m_finalStageDifficultyLockbox = false;

    std::vector<EventChallenge> m_challenges;
    IconOverride m_nodeIconOverride = IconOverride::None;

private:
    void LoadPrizes(const Brenzo::Core::JsonMap& dictionary);
    void TidyLockbox();
};
