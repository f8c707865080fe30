/*
 * Plans the crates of a level before it is played. Init picks the contents table of the game mode,
 * settles what the hand-placed crates hold, strings further crates along the road section by
 * section, and fills a shuffle bag that later tells each collected crate whether it is for
 * grenades, the first weapon or the second. The bag is sized by both lists of crates, so they must
 * be complete before it is filled. Positions are z values along the road, and the planned crates
 * keep pointers into the spawn definition.
 */
#include "weapons/crates/WeaponCrateManager.h"

#include "base/Sort.h"
#include "content/levels/LevelDefinition.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/log/Log.h"
#include "core/log/LogID.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/world/Tags.h"
#include "liveops/events/SurvivalEventManager.h"
#include "player/attacking/PlayerAttack.h"
#include "presentation/sound/CrateAudioManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/SpecialAmmoHelpers.h"
#include "utils/Constants.h"
#include "weapons/WeaponQueries.h"
#include "weapons/crates/WeaponCrate.h"
#include "weapons/models/WeaponModelCache.h"
#include "weapons/projectiles/GrenadeAttack.h"
#include "zombies/ZombieManager.h"

#include <algorithm>
#include <cmath>

using Brenzo::Core::LogID;
using Brenzo::Core::Logging::Log;

void WeaponCrateManager::Describe(engine::TypeBuilder<WeaponCrateManager>& type)
{
    using This = WeaponCrateManager;
    // m_numCratesToOverrideForNewWeapon is a setting that gets used up: PrimaryAmmoCrates may set
    // it to 0, and AwardDrawnContents counts it down.
    type.Field("m_playerPhysics", &This::m_playerPhysics)
        .Field("m_playerAttack", &This::m_playerAttack)
        .Field("m_grenadeAttack", &This::m_grenadeAttack)
        .Field("m_zombieManager", &This::m_zombieManager)
        .Field("m_audio", &This::m_audio)
        .Field("m_numGrenadesInShuffleBag", &This::m_numGrenadesInShuffleBag)
        .Field("m_numGrenadesInShuffleBagWithBothWeaponPerks", &This::m_numGrenadesInShuffleBagWithBothWeaponPerks)
        .Field("m_ammoForPerkWeaponProportion", &This::m_ammoForPerkWeaponProportion)
        .Field("m_ammoForNewWeaponProportion", &This::m_ammoForNewWeaponProportion)
        .Field("m_numCratesToOverrideForNewWeapon", &This::m_numCratesToOverrideForNewWeapon)
        .Field("m_smallAmmoCrateChanceMultiplierWithPerk", &This::m_smallAmmoCrateChanceMultiplierWithPerk)
        .Field("m_smallAmmoCrateChanceMultiplierWithNewWeapon", &This::m_smallAmmoCrateChanceMultiplierWithNewWeapon)
        .Field("m_crateSpawningLayerMask", &This::m_crateSpawningLayerMask)
        .Field("m_noCratesEndOfLevelDistance", &This::m_noCratesEndOfLevelDistance)
        .Field("m_infiniteLevelDistance", &This::m_infiniteLevelDistance)
        .Field("m_weaponCrateModelXSize", &This::m_weaponCrateModelXSize)
        .Field("m_weaponCrateModelZSize", &This::m_weaponCrateModelZSize)
        .Field("m_weaponCrateSpawnOffset", &This::m_weaponCrateSpawnOffset)
        .Field("m_offsetPadding", &This::m_offsetPadding)
        .Field("m_crateContentStory", &This::m_crateContentStory)
        .Field("m_crateContentEvent", &This::m_crateContentEvent)
        .Field("m_crateContentDaily", &This::m_crateContentDaily);
}

void WeaponCrateManager::OnCreate()
{
    // Crates find the manager through the context when they are activated, and carry on without it
    // if it is not there.
    if (const auto game = GameContext::Instance())
        game->WeaponCrateManager = this;
}

namespace
{

/// One that stands on the road, for whoever comes by.
bool HasMountedGun(const LevelDefinition& level)
{
    // A mounted gun is known by the tag of an object below its prefab; props without a prefab are
    // passed over.
    const auto isOne = [](const PendingPropData& prop) {
        return prop.m_prefab && prop.m_prefab->FindBelowByTag(Constants::TagFreeAimPoint);
    };
    return std::ranges::any_of(
        level.m_pendingTiles, [&](const PendingTile& tile) { return std::ranges::any_of(tile.m_pendingProps, isOne); });
}

} // namespace

void WeaponCrateManager::Init(const LevelDefinition& levelDefinition,
                              const LevelDefinitionHeader& levelDefinitionHeader,
                              WeaponCrateSpawnDefinition& weaponCrateSpawnDef)
{
    m_playerProfile = GameContext::Instance()->PlayerProfile;
    // Planned crates point into the sections of the definition they were made from, so the old
    // ones go before another definition is taken. The new one must live as long as its crates are
    // pending.
    m_pendingCrates.clear();
    m_levelLength = levelDefinitionHeader.m_targetDistance;
    m_spawnDefinition = &weaponCrateSpawnDef;
    weaponCrateSpawnDef.Init(m_levelLength);
    const GameMode mode = m_playerProfile->GetCurrentGameMode();
    m_currentCrateContents = mode == GameMode::Event   ? &m_crateContentEvent
                             : mode == GameMode::Daily ? &m_crateContentDaily
                                                       : &m_crateContentStory;
    // PlanCrates relies on everything set so far: the profile for the weapon slots, the level
    // length for the last crate, and these options for the split of ammunition.
    m_weaponCrateOptions = Utils::GetWeaponsUsedByLevel();
    PlanCrates(levelDefinition);

    // The models to load are those of the equipped weapons and of the hand-placed crates, hence
    // after the planning. Empty names stand for crates whose contents are drawn later and have no
    // model to load.
    std::vector<std::string> weapons = m_weaponCrateOptions;
    std::ranges::copy_if(m_handPlacedCrateContents, std::back_inserter(weapons),
                         [](const std::string& name) { return !name.empty(); });
    m_playerAttack->InitialiseWeaponModelCache(std::move(weapons));
    // The player can use this gun without having it equipped, so it is not in the list above.
    if (HasMountedGun(levelDefinition))
        m_playerAttack->WeaponModelCache()->AddToCache(*Utils::GetWeaponDefinitionFromName(Constants::MountedGunName));
}

void WeaponCrateManager::PlanCrates(const LevelDefinition& level)
{
    m_handPlacedCrateContents.clear();
    // Comes before the early returns, since hand-placed crates need their contents even in a level
    // that spawns no others.
    for (const PendingTile& tile : level.m_pendingTiles)
        ChooseHandPlacedContents(tile);
    const engine::SceneObject* prefab = m_spawnDefinition->m_prefab.get();
    if (m_weaponCrateOptions.empty() || !prefab)
        return;
    if (!prefab->GetComponentInChildren<WeaponCrate>())
    {
        Log::Error(LogID::CORE(), "WeaponCrateSpawnDefinition: {0} prefab doesn't have a WeaponCrate component: {1}",
                   m_spawnDefinition->Name(), prefab->Name());
        return;
    }
    m_primaryWeapon = GetWeaponInfo(0);
    m_secondaryWeapon = GetWeaponInfo(1);
    if (const auto& sections = m_spawnDefinition->m_WeaponCrateSpawnSections; !sections.empty())
    {
        // A negative furthest value means a fixed place: 50 and −1 put the first crate at 50,
        // while 50 and 80 draw a place between them.
        const float nearest = sections.front().m_firstZPosMin;
        const float furthest = sections.front().m_firstZPosMax;
        bool planned = GenerateNextPendingCrate(furthest >= 0.0f ? RNGUtils::Range(nearest, furthest) : nearest, true);
        // Each crate is measured from the one before, until the section, the end of the level or a
        // step without progress stops the chain.
        while (planned)
            planned = GenerateNextPendingCrate(m_pendingCrates.back().m_spawnZ, false);
    }
    PrepareContentsBag();
}

void WeaponCrateManager::ChooseHandPlacedContents(const PendingTile& tile)
{
    struct Entry
    {
        float z;
        std::string weapon;
    };
    // One entry per crate or zone of the tile, sorted by z so that the plan follows the road. A
    // crate with weapon A at 30 and a zone at 10 become "", "A". The sort is stable: at the same
    // z, props stay ahead of zones.
    std::vector<Entry> entries;
    for (const PendingPropData& prop : tile.m_pendingProps)
    {
        if (!prop.m_prefab)
            Log::Warning(LogID::CORE(), "Prop Has Missing Reference: {0} ({1:F1}, {2:F1}, {3:F1}) {4}",
                         prop.m_assetBundleName, prop.m_spawnPos.x, prop.m_spawnPos.y, prop.m_spawnPos.z,
                         prop.m_assetName);
        else if (const auto* crate = prop.m_prefab->GetComponentInChildren<WeaponCrate>())
        {
            // Drawn now rather than on activation, so that the model can be cached before the run.
            // A crate without choices gives the empty name.
            const auto* choice = GetRandomWeightedItem(crate->WeaponChoices());
            entries.push_back({prop.m_spawnPos.z, choice ? choice->m_weaponResourcePath : ""});
        }
    }
    for (const PendingWeaponCrateZoneData& zone : tile.m_pendingWeaponCrateZones)
        entries.push_back({zone.m_spawnPos.z, ""});
    base::StableSort(entries, [](const Entry& a, const Entry& b) { return a.z < b.z; });
    std::ranges::transform(entries, std::back_inserter(m_handPlacedCrateContents), &Entry::weapon);
}

// An empty slot and an unknown weapon both yield the default info. A weapon counts as new until
// its first kill, or whenever the event stage forces it into this slot; it has a perk when other
// than standard ammunition is selected.
WeaponCrateManager::WeaponInfo WeaponCrateManager::GetWeaponInfo(int slot) const
{
    const std::string name = m_playerProfile->GetValue(ProfileKeys::RunWeaponSlotContents(slot));
    if (Utils::IsEmptyWeaponSlot(name))
        return {};
    const WeaponDefinition* weapon = Utils::GetWeaponDefinitionFromName(name);
    if (!weapon)
    {
        Log::Error(LogID::CORE(), "Couldn't find a weapon def by the name \"{0}\"", name);
        return {};
    }
    const bool isEvent = m_playerProfile->GetCurrentGameMode() == GameMode::Event;
    const EventStageDefinition* stage =
        isEvent ? GameContext::Instance()->SurvivalEventManager->GetNextEventStage() : nullptr;
    const bool isForced = stage && stage->IsWeaponForceEquippedAtSlot(slot);
    return {.hasPerk = SpecialAmmoHelpers::GetSelectedAmmo(weapon->m_weaponIndex, true) != AmmoType::STANDARD,
            .isNew = isForced || Utils::GetWeaponCurrentKills(weapon->m_weaponIndex, *m_playerProfile) < 1};
}

// Where crates stand

const WeaponCrateManager::WeaponCrateSpawnSection* WeaponCrateManager::GetSectionAtZPos(float zPos) const
{
    const auto& sections = m_spawnDefinition->m_WeaponCrateSpawnSections;
    // Takes the first section that ends beyond the place; a negative end is open. With ends at
    // 100, 300 and −1, place 100 belongs to the second section and 500 to the third. The start is
    // not looked at, so a gap belongs to the section after it, and the order of the list matters.
    const auto found = std::ranges::find_if(
        sections, [zPos](const auto& section) { return section.m_zPosEnd < 0.0f || section.m_zPosEnd > zPos; });
    return found != sections.end() ? &*found : nullptr;
}

float WeaponCrateManager::GetSectionProgress(const WeaponCrateSpawnSection& section, float zPos)
{
    // An open section has no end to measure against and reports −1. Otherwise, from 100 to 300,
    // place 150 gives 0.25, and a place in the gap before the start gives 0.
    if (section.m_zPosStart >= section.m_zPosEnd)
        return -1.0f;
    return std::clamp((zPos - section.m_zPosStart) / (section.m_zPosEnd - section.m_zPosStart), 0.0f, 1.0f);
}

bool WeaponCrateManager::IsBeyondLastCrate(float z) const
{
    // A length below 1 marks an endless level, which has a limit of its own. At a length of 1000
    // and a margin of 50, the last crate may stand at 950.
    return z > (m_levelLength >= 1 ? static_cast<float>(m_levelLength) - m_noCratesEndOfLevelDistance
                                   : m_infiniteLevelDistance);
}

/// Plans the first crate here, or another beyond this place. Tells whether there is one.
bool WeaponCrateManager::GenerateNextPendingCrate(float z, bool first)
{
    const WeaponCrateSpawnSection* section = GetSectionAtZPos(z);
    if (section && !first)
    {
        // A smallest distance of 0 or less says that no further crate follows in this section.
        if (section->m_zDistance.min.start <= 0.0f)
            return false;
        const float step = section->m_zDistance.Draw(GetSectionProgress(*section, z));
        // The first half demands real progress. It also catches a step so small that adding it to
        // a large z changes nothing, which would keep the loop in PlanCrates running forever.
        if (z + step <= z || IsBeyondLastCrate(z + step))
            return false;
        // The distance came from the section of the crate before; the sideways offset comes from
        // the one where the new crate stands.
        z += step;
        section = GetSectionAtZPos(z);
    }
    if (!section)
        return false;
    // The distance from the middle is drawn without a side, then a second draw mirrors it to the
    // left in half of the cases.
    const float aside = section->m_xDistance.Draw(GetSectionProgress(*section, z));
    const bool left = RNGUtils::Range(-1.0f, 1.0f) < 0.0f;
    m_pendingCrates.push_back({z, left ? -aside : aside, section});
    return true;
}

// Whom they are for

void WeaponCrateManager::PrepareContentsBag()
{
    constexpr int FewestCrates = 2;
    // Only the empty names count, as hand-placed crates with a weapon never ask the bag.
    const auto drawn = std::ranges::count(m_handPlacedCrateContents, std::string());
    const int crates = std::max(static_cast<int>(m_pendingCrates.size()) + static_cast<int>(drawn), FewestCrates);
    int grenades = m_primaryWeapon.hasPerk && m_secondaryWeapon.hasPerk ? m_numGrenadesInShuffleBagWithBothWeaponPerks
                                                                        : m_numGrenadesInShuffleBag;
    // No grenades in the first chapter, whose index is 0, nor in the daily mode; their crates go
    // to ammunition.
    if (m_playerProfile->GetValue(ProfileKeys::RunChapterIndex).ToInt32() == 0 ||
        m_playerProfile->GetCurrentGameMode() == GameMode::Daily)
        grenades = 0;

    // This call must come before the check of m_numCratesToOverrideForNewWeapon, which it may
    // clear. For 10 crates with 2 grenades and a new first weapon at a share of 0.75, it returns 6
    // of 8 and leaves 2. With 2 reserved, the bag gets 2 grenades, 4 and 2, and the reserved ones
    // make up the 10.
    int primary = PrimaryAmmoCrates(crates - grenades);
    int secondary = crates - grenades - primary;
    if (m_numCratesToOverrideForNewWeapon >= 1)
        (m_primaryWeapon.isNew ? primary : secondary) -= m_numCratesToOverrideForNewWeapon;

    m_weaponCrateContentsShuffleBag.emplace();
    // A count that has dropped to 0 or below adds nothing.
    const auto add = [this](WeaponCrateContentsItem item, int count) {
        for (int i = 0; i < count; ++i)
            m_weaponCrateContentsShuffleBag->AddItem(item);
    };
    add(WeaponCrateContentsItem::Grenade, grenades);
    add(WeaponCrateContentsItem::PrimaryWeaponAmmo, primary);
    add(WeaponCrateContentsItem::SecondaryWeaponAmmo, secondary);

    // A new weapon outranks a perk when both apply. ChooseCrateContents multiplies the weight of
    // small ammunition by this, so 1 leaves the odds alone.
    m_smallAmmoChanceMultiplier =
        m_primaryWeapon.isNew || m_secondaryWeapon.isNew       ? m_smallAmmoCrateChanceMultiplierWithNewWeapon
        : m_primaryWeapon.hasPerk || m_secondaryWeapon.hasPerk ? m_smallAmmoCrateChanceMultiplierWithPerk
                                                               : 1.0f;
}

/// Also decides whether the first crates go straight to a new weapon.
int WeaponCrateManager::PrimaryAmmoCrates(int ammoCrates)
{
    const auto count = static_cast<float>(ammoCrates);
    // With one weapon, all is for it. With two of equal standing the odd crate goes to the first:
    // 9 become 5 and 4. Nothing is reserved in either case.
    if (m_weaponCrateOptions.size() < 2 || m_primaryWeapon.Boosted() == m_secondaryWeapon.Boosted())
    {
        m_numCratesToOverrideForNewWeapon = 0;
        return m_weaponCrateOptions.size() < 2 ? ammoCrates : static_cast<int>(std::ceil(0.5f * count));
    }
    const WeaponInfo& boosted = m_primaryWeapon.Boosted() ? m_primaryWeapon : m_secondaryWeapon;
    const float share = boosted.isNew ? m_ammoForNewWeaponProportion : m_ammoForPerkWeaponProportion;
    if (!boosted.isNew)
        m_numCratesToOverrideForNewWeapon = 0;
    // The rounding favours the boosted weapon on both sides. Of 9 crates at a share of 0.75, a
    // boosted first weapon gets 6.75 rounded up to 7; if the second is boosted, the first gets
    // 2.25 rounded down to 2, which leaves 7.
    return static_cast<int>(m_primaryWeapon.Boosted() ? std::ceil(share * count) : std::floor((1.0f - share) * count));
}
