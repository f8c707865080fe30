#pragma once

#include "base/OrderedMap.h"
#include "engine/events/Event.h"
#include "engine/objects/Component.h"

#include <string>
#include <string_view>

class PlayerProfile;
class WeaponDefinition;

/// Counts what the player does in a run, and adds it to all they ever did when the run is decided. Counts have the
/// names under which the profile keeps them, see ProfileKeys.
class PlayerStats : public engine::Component
{
    ENGINE_TYPE_PLAIN(PlayerStats, engine::Component)

public:
    /// 0 for what is not counted here.
    float GetCurrentRunStat(std::string_view name) const;
    /// Without the run that goes on.
    float GetAllTimeStat(std::string_view name) const;
    /// The daily mode lends its weapons, so none of them learns from it.
    bool CanProgressWeaponGoals() const;

    static constexpr int NoSlot = 2; // neither weapon did it
    /// By the weapon in this slot, or NoSlot.
    static inline engine::Event<int> ZombieKilled;

    // What happens in the run

    void Count(std::string_view name, int times = 1);
    /// One of them, whoever did it. Only zombies of a kind that ZombieNames lists count for their kind.
    void CountKill(std::string_view zombieName, int slot);
    /// Weapons get better by what they kill, barrels included.
    void CountKillsBy(const WeaponDefinition& weapon, bool hasSpecialAmmo, int kills);
    /// For the developer menus.
    void DebugKillZombies(int total);

    /// The run is won or lost.
    void ApplyStatChanges();
    /// The player leaves it. Results find its counts in the profile; here the next run begins.
    void OnRunEnd();

protected:
    void OnStart() override;

private:
    using Counts = base::OrderedMap<std::string, float>;

    void ListenToRun();
    void BeginRun();
    void TellKill(int slot);

    engine::Ref<PlayerProfile> m_playerProfile;
    Counts m_currentRunStats;
    Counts m_allTimeStats;
};
