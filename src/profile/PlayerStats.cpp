/*
 * Keeps two tables of counts under the same names, one for the current run and one for all time.
 * OnStart fills the second from the profile, and BeginRun gives the first the same names at zero;
 * as Count raises only names that are already there, this set decides what is counted.
 * ApplyStatChanges adds the run to the totals and stores them, and OnRunEnd copies some counts to
 * the run's result keys and starts again from zero. A run whose end comes without ApplyStatChanges
 * first is therefore not added.
 */
#include "profile/PlayerStats.h"

#include "base/Math.h"
#include "companions/CompanionQueries.h"
#include "content/Definitions.h"
#include "content/companions/CompanionDefinition.h"
#include "content/weapons/WeaponDefinition.h"
#include "content/zombies/ZombieNames.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "ui/hud/UIHUD.h"
#include "utils/Constants.h"
#include "weapons/WeaponQueries.h"

namespace
{

std::vector<std::string> AllCounts()
{
    std::vector<std::string> names;
    for (const std::string_view name :
         {ProfileKeys::StatZombiesKilled, ProfileKeys::StatCriticalHits, ProfileKeys::StatShanksUsed,
          ProfileKeys::StatZombieGlances, ProfileKeys::StatBulletsFired, ProfileKeys::StatCratesPickedUp,
          ProfileKeys::StatDistanceRun, ProfileKeys::StatBarrelsExploded, ProfileKeys::StatKillsByGrenade,
          ProfileKeys::StatKillsWithPerk})
        names.emplace_back(name);
    // Without the list of names there are no counts by kind, and Count then ignores such kills.
    if (const auto* zombies = Utils::GetZombieNames())
        for (const std::string& zombie : zombies->ZombieNameList)
            names.push_back(ProfileKeys::StatZombieTypeKilled(zombie));
    for (const auto& weapon : Utils::GetWeaponList())
        names.push_back(ProfileKeys::StatZombiesKilledBy(weapon->m_weaponIndex));
    // Starts at 1, so kills with a weapon of class 0 find no count for their class.
    for (int weaponClass = 1; weaponClass < static_cast<int>(WeaponClass::NUM_CLASSES); ++weaponClass)
        names.push_back(ProfileKeys::StatZombiesKilledByClass(weaponClass));
    for (const auto& companion : Utils::GetCompanionList())
        if (companion->m_equippable)
            names.push_back(ProfileKeys::StatZombiesKilledByCompanion(companion->m_companionIndex));
    return names;
}

} // namespace

void PlayerStats::OnStart()
{
    // The profile has to be there before the totals are read, and both tables have to be filled
    // before the first event arrives.
    m_playerProfile = GameContext::Instance()->PlayerProfile;
    for (const std::string& name : AllCounts())
        m_allTimeStats.Set(name, m_playerProfile->GetValue(name).ToSingle());
    BeginRun();
    ListenToRun();
}

void PlayerStats::BeginRun()
{
    m_currentRunStats.Clear();
    // Taking the names from the totals keeps the two tables in step; a cleared table alone would
    // count nothing.
    for (const auto& [name, count] : m_allTimeStats)
        m_currentRunStats.Set(name, 0.0f);
}

float PlayerStats::GetCurrentRunStat(std::string_view name) const
{
    const float* count = m_currentRunStats.Find(name);
    return count ? *count : 0.0f;
}

float PlayerStats::GetAllTimeStat(std::string_view name) const
{
    const float* count = m_allTimeStats.Find(name);
    return count ? *count : 0.0f;
}

bool PlayerStats::CanProgressWeaponGoals() const
{
    return m_playerProfile->GetCurrentGameMode() != GameMode::Daily;
}

void PlayerStats::Count(std::string_view name, int times)
{
    // An unknown name is passed over and adds no entry.
    if (float* count = m_currentRunStats.Find(name))
        *count += static_cast<float>(times);
}

void PlayerStats::CountKill(std::string_view zombieName, int slot)
{
    // The counts rise before TellKill, which reads the new total for the display.
    Count(ProfileKeys::StatZombiesKilled);
    Count(ProfileKeys::StatZombieTypeKilled(zombieName));
    TellKill(slot);
}

void PlayerStats::CountKillsBy(const WeaponDefinition& weapon, bool hasSpecialAmmo, int kills)
{
    // In the daily mode, 5 kills with special ammunition add 5 to the weapon's class and 5 to
    // StatKillsWithPerk, but nothing to the weapon itself.
    if (CanProgressWeaponGoals())
        Count(ProfileKeys::StatZombiesKilledBy(weapon.m_weaponIndex), kills);
    Count(ProfileKeys::StatZombiesKilledByClass(static_cast<int>(weapon.m_class)), kills);
    if (hasSpecialAmmo)
        Count(ProfileKeys::StatKillsWithPerk, kills);
}

void PlayerStats::DebugKillZombies(int total)
{
    // Adds the whole total but raises ZombieKilled once, so listeners hear of one kill.
    Count(ProfileKeys::StatZombiesKilled, total);
    TellKill(NoSlot);
}

void PlayerStats::TellKill(int slot)
{
    if (const auto hud = GameContext::Instance()->HUD)
        hud->SetKillCount(static_cast<int>(GetCurrentRunStat(ProfileKeys::StatZombiesKilled)));
    ZombieKilled.Raise(slot);
}

void PlayerStats::ApplyStatChanges()
{
    // A total of 1200 and a run of 35 give 1235 in both the table and the profile. The run's
    // counts stay for OnRunEnd, so this may happen once in a run; a second call would add them
    // again.
    for (const auto& [name, count] : m_currentRunStats)
    {
        const float total = GetAllTimeStat(name) + count;
        m_allTimeStats.Set(name, total);
        m_playerProfile->SetValue(name, total);
    }
    m_playerProfile->Flush();
}

void PlayerStats::OnRunEnd()
{
    const GameModeManager& run = *GameContext::Instance()->GameModeManager;
    // A half goes to the even neighbour: 812.5 becomes 812 and 813.5 becomes 814.
    const float distance = base::RoundHalfEven(run.GetCurrentZ() + run.DebugExtraDistance());
    m_playerProfile->SetValue(ProfileKeys::RunZombiesKilled, GetCurrentRunStat(ProfileKeys::StatZombiesKilled));
    // A slot without a weapon is skipped, and its key keeps the value it had.
    for (int slot = 0; slot < Constants::NumWeaponSlots; ++slot)
        if (const WeaponDefinition* weapon = Utils::GetWeaponsUsedByLevel(slot))
            m_playerProfile->SetValue(ProfileKeys::RunZombiesKilledByWeapon(slot),
                                      GetCurrentRunStat(ProfileKeys::StatZombiesKilledBy(weapon->m_weaponIndex)));
    // -1 means that no companion is selected; the key is then left as it is.
    if (const int companion = Utils::GetSelectedCompanionIndex(); companion != -1)
        m_playerProfile->SetValue(ProfileKeys::RunZombiesKilledByDog,
                                  GetCurrentRunStat(ProfileKeys::StatZombiesKilledByCompanion(companion)));
    m_playerProfile->SetValue(ProfileKeys::RunDistanceRun, distance);
    m_playerProfile->IncrementValue(ProfileKeys::StatTotalRuns, 1, IncrementContext::NotRelevant);
    m_playerProfile->IncrementValue(ProfileKeys::StatDistanceRun, distance, IncrementContext::NotRelevant, true);
    // Comes last, because the values above are read from the counts that this clears.
    BeginRun();
}
