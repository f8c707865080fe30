// What a run of the endgame variant can hand out.

#include "companions/CompanionQueries.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/text/StringUtils.h"
#include "game/GameContext.h"
#include "liveops/daily/CompetitiveEndgameModeManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "utils/Constants.h"
#include "utils/collections/ListUtils.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

using Utils::WeaponList;

namespace
{

constexpr int Seeds = 99999;
constexpr int NoOverride = -1;

/// Draws by a seed; afterwards the game's random decisions go on as if there had been none.
class SeededDraws
{
public:
    // The state is saved in the initialiser, before the body seeds; the other way round the
    // destructor would restore the seeded state.
    explicit SeededDraws(int seed) : m_before(engine::Random::GetState()) { engine::Random::Seed(seed); }
    // A copy would put the old state back a second time and undo random decisions made in between.
    SeededDraws(const SeededDraws&) = delete;
    SeededDraws& operator=(const SeededDraws&) = delete;
    ~SeededDraws() { engine::Random::SetState(m_before); }

private:
    engine::Random::State m_before;
};

// By default weapons of every class, in the order of level, on which ChooseFirst relies.
WeaponList OwnedWeapons(WeaponClass weaponClass = WeaponClass::NONE,
                        Utils::WeaponOrder order = Utils::WeaponOrder::Level)
{
    return Utils::GetWeaponList(
        {.equippableOnly = true, .availableOnly = true, .classRestriction = weaponClass, .order = order});
}

int CurrentLevel(const WeaponDefinition& weapon)
{
    return Utils::GetWeaponCurrentLevel(weapon, true);
}

} // namespace

bool CompetitiveEndgameModeManager::IsBorrowing() const
{
    // With the default minimum of 5, four weapons of their own mean borrowing and five do not. The
    // selection mode is not considered, although only FillFrom lends.
    return ListUtils::CountOf(OwnedWeapons()) < m_weaponRunMinFilledSlots;
}

void CompetitiveEndgameModeManager::PlayMode()
{
    // Has to come first, since the lists are drawn by this seed. InitWeapons alone repeats the
    // same draws as long as the seed stays.
    ResetWeaponSelectSeed();
    InitWeapons();
}

void CompetitiveEndgameModeManager::ResetWeaponSelectSeed()
{
    m_weaponSelectRandom = RNGUtils::Next(Seeds);
}

void CompetitiveEndgameModeManager::InitWeapons()
{
    // The bags still hold names from the previous selection. They are filled again at the next
    // draw, not here.
    m_nextWeaponsBag.clear();
    m_nextCompanionsBag.clear();
    GenerateWeaponsList();
    GenerateCompanionsList();
    PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    for (int slot = 0; slot < Constants::NumWeaponSlots; ++slot)
        profile.SetValue(ProfileKeys::RunWeaponSlotContents(slot), Constants::WeaponSlotNone);
    SaveSelectedWeaponsToProfile();
}

void CompetitiveEndgameModeManager::SaveSelectedWeaponsToProfile() const
{
    std::string indices;
    // Weapons with the indices 3, 12 and 7 become "3,12,7"; no selection gives an empty text.
    for (const auto& weapon : m_selectedWeapons)
        indices += (indices.empty() ? "" : ",") + std::to_string(weapon->m_weaponIndex);
    GameContext::Instance()->PlayerProfile->SetValue(ProfileKeys::PreviousZQ1ESelectedWeapons, indices);
}

void CompetitiveEndgameModeManager::GenerateWeaponsList()
{
    using enum WeaponSelectionMode;
    // Needs its name: an unnamed temporary would restore the random state at the end of this line.
    // As a local it covers every return below.
    const SeededDraws draws(m_weaponSelectRandom);
    // In these two modes the selection is input from a developer, so it has to survive.
    if (m_weaponSelectMode != Manual && m_weaponSelectMode != Pick1)
        m_selectedWeapons.clear();
    switch (m_weaponSelectMode)
    {
    case Manual:
        m_availableWeapons = OwnedWeapons();
        ListUtils::Exclude(m_availableWeapons, m_selectedWeapons);
        return;
    case Random:
        return FillFrom({});
    case LeastUsedHalfFirst:
    {
        WeaponList leastUsed = OwnedWeapons(WeaponClass::NONE, Utils::WeaponOrder::Kills);
        // Halves round down: of 7 weapons the first 3 are preferred, and of a single one none, in
        // which case FillFrom draws from all.
        leastUsed.resize(leastUsed.size() / 2);
        return FillFrom(std::move(leastUsed));
    }
    case BalancedRandom:
    {
        const auto first = static_cast<WeaponClass>(RNGUtils::Range(1, 8));
        // MOUNTED is replaced by BOW, the class that also follows SPECIAL in NextWeaponClass.
        return ChooseOneOfEachClass(first == WeaponClass::MOUNTED ? WeaponClass::BOW : first);
    }
    case Pick1:
        // Nothing is picked yet, so this only offers the list. The other slots are filled by a
        // later call.
        if (m_selectedWeapons.empty())
        {
            m_availableWeapons = OwnedWeapons();
            return;
        }
        // Keeps the pick and drops what an earlier call added, so that repeated calls do not pile
        // up. The turns go on with the class after the pick.
        m_selectedWeapons.resize(1);
        return ChooseOneOfEachClass(NextWeaponClass(m_selectedWeapons.front()->m_class));
    case WeaponTypePistols:
        return ChooseOfClass(WeaponClass::PISTOL);
    case WeaponTypeShotguns:
        return ChooseOfClass(WeaponClass::SHOTGUN);
    case WeaponTypeSMGs:
        return ChooseOfClass(WeaponClass::SMG);
    case WeaponTypeRifles:
        return ChooseOfClass(WeaponClass::RIFLE);
    case WeaponTypeAssaultRifle:
        return ChooseOfClass(WeaponClass::ASSAULT_RIFLE);
    case WeapontTypeSpecial:
        return ChooseOfClass(WeaponClass::SPECIAL);
    case WeaponTypeBows:
        return ChooseOfClass(WeaponClass::BOW);
    case HighestLevel:
        return ChooseFirst();
    }
}

/// The player's own, the preferred ones first, then lent ones at the level of the weakest of these.
void CompetitiveEndgameModeManager::FillFrom(WeaponList preferred)
{
    // The old loans are moved out and their level overrides removed before new ones are made, so
    // m_lentWeapons lists just those of this selection.
    for (const auto& lentBefore : std::exchange(m_lentWeapons, {})) // the player may own it by now
        m_weaponLevelOverrides.Remove(lentBefore);
    WeaponList candidates = OwnedWeapons();
    int lowestLevel = std::numeric_limits<int>::max();
    // With a minimum of 5 and three weapons of levels 4, 9 and 6, all three are chosen, then two
    // are lent at level 4.
    while (ListUtils::CountOf(m_selectedWeapons) < m_weaponRunMinFilledSlots)
    {
        if (!candidates.empty())
        {
            const auto weapon = ListUtils::RandomAndRemove(preferred.empty() ? candidates : preferred);
            // Preferred weapons are among the candidates too and would otherwise be drawn twice.
            // For the same reason the preferred list is used up no later than the candidates.
            std::erase(candidates, weapon);
            lowestLevel = std::min(lowestLevel, CurrentLevel(*weapon));
            m_selectedWeapons.push_back(weapon);
            continue;
        }
        // What is chosen so far is excluded, so each loan is a different weapon. When none is left
        // the loop has to end, even below the minimum.
        WeaponDefinition* loaner = GetLoanerWeapon(m_selectedWeapons);
        if (!loaner)
            break;
        // Level 1 if the player owns nothing. At the second loan the selection is no longer empty,
        // but lowestLevel still has its starting value, which leads to 1 again.
        m_weaponLevelOverrides.Add(
            loaner, m_selectedWeapons.empty() || lowestLevel == std::numeric_limits<int>::max() ? 1 : lowestLevel);
        m_lentWeapons.emplace_back(loaner);
        m_selectedWeapons.emplace_back(loaner);
    }
    m_availableWeapons.clear();
}

/// Classes take turns; one without a weapon that is still to be chosen leaves its slot empty.
void CompetitiveEndgameModeManager::ChooseOneOfEachClass(WeaponClass first)
{
    WeaponClass weaponClass = first;
    // Counts turns, not weapons, so it ends even if no class has anything to offer. A weapon
    // already picked takes up the first slot.
    for (int slot = ListUtils::CountOf(m_selectedWeapons); slot < m_weaponRunSlots; ++slot)
    {
        WeaponList candidates = OwnedWeapons(weaponClass);
        // Matters for a pick made earlier and when the turns come round to the same class again.
        ListUtils::Exclude(candidates, m_selectedWeapons);
        if (!candidates.empty())
            m_selectedWeapons.push_back(ListUtils::RandomAndRemove(candidates));
        weaponClass = NextWeaponClass(weaponClass);
    }
    m_availableWeapons.clear();
}

void CompetitiveEndgameModeManager::ChooseOfClass(WeaponClass weaponClass)
{
    m_availableWeapons = OwnedWeapons(weaponClass);
    // Nothing is lent here: with 5 slots and 3 weapons of the class, the run has 3. Drawn weapons
    // leave the available list, so none comes twice.
    while (ListUtils::CountOf(m_selectedWeapons) < m_weaponRunSlots && !m_availableWeapons.empty())
        m_selectedWeapons.push_back(ListUtils::RandomAndRemove(m_availableWeapons));
}

void CompetitiveEndgameModeManager::ChooseFirst()
{
    m_availableWeapons = OwnedWeapons();
    // A negative number of slots is raised to 0 before the cast, which would turn it into a huge
    // one. With 8 weapons and 5 slots, 5 are chosen and 3 stay available.
    const auto count = std::min(m_availableWeapons.size(), static_cast<size_t>(std::max(m_weaponRunSlots, 0)));
    const auto end = m_availableWeapons.begin() + static_cast<std::ptrdiff_t>(count);
    // Has to be copied before the erase below, which invalidates these iterators.
    m_selectedWeapons.assign(m_availableWeapons.begin(), end);
    m_availableWeapons.erase(m_availableWeapons.begin(), end);
}

void CompetitiveEndgameModeManager::GenerateCompanionsList()
{
    // Other modes leave both companion lists as they are, so an earlier selection stays in force.
    if (m_weaponSelectMode != WeaponSelectionMode::Manual)
        return;
    m_availableCompanions = Utils::GetCompanionList();
    ListUtils::Exclude(m_availableCompanions, m_selectedCompanions);
}

namespace
{

template <typename Definition>
void MoveOne(std::vector<engine::Ref<Definition>>& from, std::vector<engine::Ref<Definition>>& to, Definition& item,
             int most)
{
    // When the selection is full, the item stays in the list it came from.
    if (ListUtils::CountOf(to) >= most)
        return;
    to.emplace_back(&item);
    std::erase(from, &item);
}

template <typename Definition>
void RemoveFirst(std::vector<engine::Ref<Definition>>& list, const Definition& item)
{
    const auto found = std::ranges::find(list, &item, [](const auto& each) { return each.get(); });
    if (found != list.end())
        list.erase(found);
}

} // namespace

void CompetitiveEndgameModeManager::AddWeaponSelection(WeaponDefinition& weapon)
{
    MoveOne(m_availableWeapons, m_selectedWeapons, weapon, m_weaponRunSlots);
}

void CompetitiveEndgameModeManager::RemoveWeaponSelection(const WeaponDefinition& weapon)
{
    // The weapon does not return to the available ones here; in Manual mode the next
    // GenerateWeaponsList works them out anew.
    RemoveFirst(m_selectedWeapons, weapon);
}

void CompetitiveEndgameModeManager::AddCompanionSelection(CompanionDefinition& companion)
{
    MoveOne(m_availableCompanions, m_selectedCompanions, companion, m_companionRunSlots);
}

void CompetitiveEndgameModeManager::RemoveCompanionSelection(const CompanionDefinition& companion)
{
    RemoveFirst(m_selectedCompanions, companion);
}

WeaponDefinition* CompetitiveEndgameModeManager::GetLoanerWeapon(const WeaponList& chosen)
{
    const WeaponList loaners = Utils::GetWeaponList({.equippableOnly = true,
                                                     .excludeNonLoanableWeapons = true,
                                                     .excludedWeapons = chosen,
                                                     .order = Utils::WeaponOrder::UnlockChapter});
    // Called from FillFrom, this draw runs under the seed of GenerateWeaponsList, so loans repeat
    // with it as well.
    return ListUtils::RandomItem(loaners).get();
}

int CompetitiveEndgameModeManager::GetWeaponLevelOverride(const WeaponDefinition& weapon) const
{
    for (const auto [lent, level] : m_weaponLevelOverrides)
        if (lent == &weapon)
            return level;
    return NoOverride;
}

int CompetitiveEndgameModeManager::GetAverageWeaponLevel() const
{
    if (m_selectedWeapons.empty())
        return 0;
    int sum = 0;
    for (const auto& weapon : m_selectedWeapons)
        sum += CurrentLevel(*weapon);
    // Divides as floating point, as whole numbers would already round down: levels 3, 4 and 4 give
    // 11 / 3 = 3.67, hence 4.
    return static_cast<int>(std::ceil(static_cast<float>(sum) / static_cast<float>(m_selectedWeapons.size())));
}

int CompetitiveEndgameModeManager::GetAdjustedWeaponLevel(const WeaponDefinition& weapon) const
{
    // A lazy view: levels are only looked up in the branches that go through it.
    const auto levels = m_selectedWeapons | std::views::transform([](const auto& each) { return CurrentLevel(*each); });
    // Apart from ProfileLevel, the result depends on the selection alone, so every weapon gets the
    // same level.
    switch (m_weaponLevelMode)
    {
    case WeaponLevelUsage::AverageLevel:
        return GetAverageWeaponLevel();
    case WeaponLevelUsage::LowestLevel:
        // The minimum of an empty range is undefined, hence the check first, here and for the
        // maximum.
        return levels.empty() ? 0 : std::ranges::min(levels);
    case WeaponLevelUsage::HighestLevel:
        return levels.empty() ? 0 : std::max(0, std::ranges::max(levels));
    case WeaponLevelUsage::ProfileLevel:
        break;
    }
    return CurrentLevel(weapon);
}

WeaponClass CompetitiveEndgameModeManager::NextWeaponClass(WeaponClass weaponClass)
{
    // These two steps pass over mounted guns and close the circle. All other classes follow their
    // enum values, so reordering the enum changes the turns.
    if (weaponClass == WeaponClass::SPECIAL)
        return WeaponClass::BOW;
    if (weaponClass == WeaponClass::BOW)
        return WeaponClass::ASSAULT_RIFLE;
    return static_cast<WeaponClass>(static_cast<int>(weaponClass) + 1);
}
