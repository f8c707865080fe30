#pragma once

#include "base/Enum.h"
#include "companions/LevelSquadData.h"
#include "core/collections/SerializableDictionary.h"
#include "core/components/Singleton.h"
#include "engine/events/Event.h"
#include "engine/maths/Vector.h"
#include "weapons/WeaponQueries.h"

#include <cstdint>
#include <optional>
#include <string>
#include <utility>
#include <vector>

class GravestoneBonus;
class WeaponCrate;

/// The endgame variant of the daily mode. A run begins with empty hands; weapons and companions come in crates, drawn
/// from a few that are chosen for the run, and gravestones stand where runs ended. Weapons that the player lacks are
/// lent.
class CompetitiveEndgameModeManager : public Brenzo::Core::Singleton<CompetitiveEndgameModeManager>
{
    ENGINE_TYPE(CompetitiveEndgameModeManager, engine::Component)

public:
    using CompanionList = std::vector<engine::Ref<CompanionDefinition>>;

    struct CrateRandomEntry
    {
        enum class CrateTypeEnum : int32_t
        {
            Weapon,
            Companion,
            Boost,
        };
        ENUM_NAMES_IN_CLASS(CrateTypeEnum, Weapon, Companion, Boost)

        CrateTypeEnum Type = CrateTypeEnum::Weapon;
        std::string Path; // name of a weapon or companion
    };
    using CrateType = CrateRandomEntry::CrateTypeEnum;

    /// Who chooses the weapons of a run, and how.
    enum class WeaponSelectionMode : int32_t
    {
        Manual,         // a developer
        Random,         // filled up with lent ones
        BalancedRandom, // one of each class
        Pick1,          // a developer the first, then one of each class
        WeaponTypePistols,
        WeaponTypeShotguns,
        WeaponTypeSMGs,
        WeaponTypeRifles,
        WeaponTypeAssaultRifle,
        WeapontTypeSpecial,
        WeaponTypeBows,
        HighestLevel,       // the first of the list by level, which this mode turns around
        LeastUsedHalfFirst, // filled up with lent ones
    };
    ENUM_NAMES_IN_CLASS(WeaponSelectionMode, Manual, Random, BalancedRandom, Pick1, WeaponTypePistols,
                        WeaponTypeShotguns, WeaponTypeSMGs, WeaponTypeRifles, WeaponTypeAssaultRifle,
                        WeapontTypeSpecial, WeaponTypeBows, HighestLevel, LeastUsedHalfFirst)

    enum class WeaponLevelUsage : int32_t
    {
        ProfileLevel,
        AverageLevel, // of the chosen weapons, as the next two
        LowestLevel,
        HighestLevel,
    };
    ENUM_NAMES_IN_CLASS(WeaponLevelUsage, ProfileLevel, AverageLevel, LowestLevel, HighestLevel)

    /// Where a run ended.
    struct GravestoneData
    {
        engine::Ref<GravestoneBonus> gravestoneObj;
        float spawnAtDepth = -1.0f; // −1: not decided
    };
    using GravestoneTable = std::vector<std::pair<std::string, GravestoneData>>;

    /// It is being played.
    static bool IsEnabled();
    /// Skins bring their ammunition and parts into the run: always, but for daily runs that do not allow it.
    static bool SkinsHaveEffects();
    /// The player has too few weapons of their own.
    bool IsBorrowing() const;

    // Before a run

    /// Chooses anew what the run hands out.
    void PlayMode();
    void ResetWeaponSelectSeed();
    void InitWeapons();
    // These choose by the seed, without touching the game's other random decisions.
    void GenerateWeaponsList();
    void GenerateCompanionsList();
    void SaveSelectedWeaponsToProfile() const;
    void AddWeaponSelection(WeaponDefinition& weapon);
    void RemoveWeaponSelection(const WeaponDefinition& weapon);
    void AddCompanionSelection(CompanionDefinition& companion);
    void RemoveCompanionSelection(const CompanionDefinition& companion);
    void ClearSelectedWeapons() { m_selectedWeapons.clear(); }
    /// None when all that can be lent are chosen already.
    static WeaponDefinition* GetLoanerWeapon(const Utils::WeaponList& chosen);

    // Levels of weapons

    /// At which it is used; −1 for the player's own.
    int GetWeaponLevelOverride(const WeaponDefinition& weapon) const;
    int GetAdjustedWeaponLevel(const WeaponDefinition& weapon) const;
    /// Rounded up; 0 without weapons.
    int GetAverageWeaponLevel() const;
    /// In the order in which classes take turns; nobody carries mounted guns.
    static WeaponClass NextWeaponClass(WeaponClass weaponClass);

    // Crates

    CrateType GetNextCrateType();
    void CollectCrate(const WeaponCrate& crate);
    void CollectWeaponCrate();
    void CollectCompanionCrate();
    static inline engine::Event<> OnWeaponCollected;
    // Each comes once before any comes again. Empty when none is chosen.
    std::string GetNextRandomWeaponPath();
    std::string GetNextRandomCompanionPath();
    void RepopulateWeaponsBag();
    void RepopulateCompanionsBag();

    // Gravestones

    /// Whether today has them. The first answer stays.
    bool UseGravestones();
    GravestoneTable& Gravestones();
    /// With each look that the world takes at what comes and goes.
    void UpdateProps();
    void CullProps();
    void CheckSpawnProps();
    bool ContainsGravestoneForDistance(float distance);
    /// Ahead of the player; metres.
    static float SpawnDistanceFromPlayer();
    /// 0 where there is none.
    static float GetGroundHeight(const engine::Vector3& position);
    /// The level is over.
    void PurgeAssets();

    // What a run can hand out
    Utils::WeaponList m_availableWeapons; // to choose from, where a developer does
    Utils::WeaponList m_selectedWeapons;
    CompanionList m_availableCompanions;
    CompanionList m_selectedCompanions;
    Brenzo::Core::Collections::SerializableDictionary<engine::Ref<WeaponDefinition>, int> m_weaponLevelOverrides;
    int m_weaponRunMinFilledSlots = 5; // with lent weapons, where there are too few
    int m_weaponRunSlots = 5;
    int m_companionRunMinFilledSlots = 5;
    int m_companionRunSlots = 2;
    WeaponSelectionMode m_weaponSelectMode = WeaponSelectionMode::Manual;
    WeaponLevelUsage m_weaponLevelMode = WeaponLevelUsage::ProfileLevel;
    bool m_allowSkins = false; // with the ammunition and parts that they bring

    // How crates take turns
    float m_companionsAsFractionOfWeapons = 0.0f; // chance that a crate holds a companion
    int m_maxSimultaneousCompanions = 1;
    int m_maxConsecutiveWeapons = 4;
    int m_maxConsecutiveCompanions = 1;
    bool m_forceFirstCrateToWeapon = true;
    engine::Ref<engine::SceneObject> m_companionCrateVisualsPrefab;

    bool m_hasShownBorrowedWeaponPopup = false; // since the game was started

protected:
    void OnCreate() override { ResetWeaponSelectSeed(); }

private:
    void FillFrom(Utils::WeaponList preferred);
    void ChooseOneOfEachClass(WeaponClass first);
    void ChooseOfClass(WeaponClass weaponClass);
    void ChooseFirst();
    void RecordCrate(CrateType type, std::string name);
    float DistanceOfGravestone(const std::string& name) const;
    bool PlaceGravestone(GravestoneBonus& stone, float depth) const;

    LevelSquadData::SquadMemberLevelData m_companionDefaultResource; // every companion joins as this one
    engine::Ref<GravestoneBonus> m_gravestonePrefab;

    int m_weaponSelectRandom = 0; // the seed
    Utils::WeaponList m_lentWeapons;
    int m_currentConsecutiveOfSameType = 0;
    std::vector<std::string> m_nextWeaponsBag; // still to be handed out
    std::vector<std::string> m_nextCompanionsBag;
    std::optional<CrateType> m_lastCrateType;
    std::string m_lastCratePath;

    GravestoneTable m_graveStones;  // empty until it is first needed in a run
    float m_lastDistanceRun = 0.0f; // metres
    std::optional<bool> m_useGravestones;
};
