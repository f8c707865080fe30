// Whether a run is the same however fast the pictures follow each other: ten seconds of every weapon with its ability,
// of the player, the dead, each companion, the rides and the boss, at 30, 60 and 144 frames a second. Compares damage,
// rounds and distances; chance is averaged over several tries, and what still differs by more than a tenth is marked.
//
//     bench_FrameRates [tries [subject...]]
#include "Arms.h"
#include "Crowd.h"
#include "Stages.h"
#include "Target.h"
#include "companions/CompanionQueries.h"
#include "companions/Squad.h"
#include "companions/behaviour/CompanionBehaviour.h"
#include "content/companions/CompanionDefinition.h"
#include "weapons/ammo/AmmoComponent.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieDamage.h"
#include "zombies/boss/Boss.h"
#include "zombies/boss/BossHealth.h"

#include <array>
#include <cmath>
#include <cstdio>
#include <cstdlib>

using namespace engine;

namespace
{

constexpr std::array Rates = {30, 60, 144}; // frames a second
constexpr float Seconds = 10.0f;
constexpr double Tolerance = 0.1;

/// What was measured of whom, at each rate.
class Table
{
public:
    void Add(const std::string& what, size_t rate, double figure)
    {
        const auto known = std::ranges::find(m_rows, what, &Row::what);
        Row& row = known == m_rows.end() ? m_rows.emplace_back(Row{.what = what}) : *known;
        row.sums[rate] += figure;
    }
    void Print(int tries) const
    {
        int different = 0;
        for (const Row& row : m_rows)
        {
            const auto [least, most] = std::ranges::minmax(row.sums);
            const bool differs = most - least > Tolerance * most;
            different += differs;
            std::printf("%-44s", row.what.c_str());
            for (const double sum : row.sums)
                std::printf("%12.1f", sum / tries);
            std::printf("%s\n", differs ? "  DIFFERS" : "");
        }
        TellTarget("figures of a run that depend on the frame rate", different, 0, "of them");
    }

private:
    struct Row
    {
        std::string what;
        std::array<double, Rates.size()> sums = {};
    };
    std::vector<Row> m_rows;
};

/// At one frame rate.
class Laboratory
{
public:
    Laboratory(size_t rate, Table& table)
        : m_rate(rate), m_table(table), m_game({.frame = 1.0f / static_cast<float>(Rates[rate])})
    {
        m_game.StartMenus();
    }

    void TryWeapon(const WeaponDefinition& weapon, bool usesAbility)
    {
        EnterRunWith(m_game, "Country", weapon, weapon.NumWeaponLevels() - 1);
        MakeInvincible();
        const Curve standstill = Curve::Constant(0.0f);
        GameContext::Instance()->PlayerMovement->ApplySpeedMultiplierLerpCurve(&standstill, 0.03f);
        Pass(2.0f);
        KeepRoadEmpty();
        WeaponBehaviour* own = Attack().EquippedWeapon();
        int shots = 0;
        Attack().OnBulletFiredEvent.Add(&Attack(), [&](auto&&...) { ++shots; });
        std::vector<Ref<ZombieBehaviour>> targets;
        for (const Vector3 place : {Vector3(0, 0, 5), {0.5f, 0, 8}, {-0.6f, 0, 11}})
            targets.emplace_back(&CallTough(place));
        double rounds = 0.0;
        double damage = 0.0;
        float before = static_cast<float>(own->AmmoCount());
        HeldKeys keys;
        const float firstPull = Random::Range(0.0f, 0.2f);
        Pass(Seconds, [&](float now) {
            const float left = static_cast<float>(own->AmmoCount());
            rounds += static_cast<double>(std::max(before - left, 0.0f));
            before = left;
            if (own->AmmoComponent() && own->AmmoStored() < own->AmmoComponent()->MaxAmmo())
                own->AmmoComponent()->SetAmmoStored(own->AmmoComponent()->MaxAmmo());
            PullTrigger(keys, now + firstPull);
            keys.Hold(Key::E, usesAbility && std::fmod(now, 3.0f) > 1.0f && std::fmod(now, 3.0f) < 1.1f);
        });
        keys.LetGo();
        Pass(1.0f);
        for (const auto& target : targets)
            damage += static_cast<double>(Toughness) -
                      static_cast<double>(std::max(target ? target->CurrentHealth() : 0.0f, 0.0f));
        const std::string name = NameOf(weapon) + (usesAbility ? " with ability" : "");
        Tell(name + ": damage", damage);
        Tell(name + ": rounds", rounds);
        Tell(name + ": shots", shots);
        m_game.LeaveRun();
    }

    void TryRunning()
    {
        EnterRunWith(m_game, "Country", *WeaponsToTry().front());
        MakeInvincible();
        KeepRoadEmpty();
        const float start = Player().z;
        ZombieBehaviour& walker = Call({3.0f, 0, 200.0f});
        const float from = walker.Transform().Position().z;
        Pass(Seconds);
        Tell("player: metres", static_cast<double>(Player().z - start));
        Tell("walker: metres", static_cast<double>(from - walker.Transform().Position().z));
        const float aside = Player().x;
        HeldKeys keys;
        keys.Hold(Key::D, true);
        Pass(0.8f);
        Tell("player: metres aside in 0.8 s", static_cast<double>(Player().x - aside));
        keys.LetGo();
        m_game.LeaveRun();
    }

    void TryCompanion(const CompanionDefinition& companion)
    {
        m_game.EnterRun(
            "Country", [&] { SteppedGame::Profile().SetValue(ProfileKeys::RunCompanion, companion.m_companionIndex); });
        MakeInvincible();
        KeepRoadEmpty();
        int kills = 0;
        CountKills(kills);
        float next = 0.0f;
        const auto* dog = SteppedGame::World()->m_companion->GetComponentInChildren<CompanionBehaviour>();
        Vector3 last = dog->Transform().Position();
        double way = 0.0;
        Pass(4 * Seconds, [&](float now) {
            if (now >= next)
            {
                next += 1.5f;
                for (const float aside : {-3.0f, 0.5f, 3.0f})
                    Call({aside, 0, 30.0f});
            }
            UseAbilities();
            way += static_cast<double>(Distance(dog->Transform().Position(), last));
            last = dog->Transform().Position();
        });
        Tell(companion.m_prefabName + ": kills in 40 s", kills);
        Tell(companion.m_prefabName + ": metres in 40 s", way);
        m_game.LeaveRun();
    }

    void TryBand()
    {
        for (const std::string ability : {"FireTogether", "GrenadesTogether"})
        {
            m_game.EnterRun("Bandstand", [&] {
                SteppedGame::Profile().SetValue(ProfileKeys::RunCompanion, -1);
                auto& header =
                    *Assets::Load<LevelDefinitionHeader>("definitions", "LevelDefinitions/Headers/BandstandHeader");
                header.m_levelSquadData.m_abilities = {
                    Assets::Load<SquadAbilityData>("definitions", "Abilities/" + ability)};
            });
            MakeInvincible();
            KeepRoadEmpty();
            while (!SteppedGame::World()->m_levelSquad->Abilities.front()->IsReady())
                m_game.Step();
            int kills = 0;
            CountKills(kills);
            int called = 0;
            const auto call = [&](float ahead) { Call({static_cast<float>(called++ % 5 - 2) * 1.8f, 0, ahead}); };
            while (called < 24)
                call(20.0f + 2.0f * static_cast<float>(called));
            UseAbilities();
            // The run has passed them before the Band is done, so others follow.
            Pass(Seconds, [&](float now) {
                if (now > 0.25f * static_cast<float>(called - 23))
                    call(66.0f);
            });
            Tell("the Band, " + ability + ": kills", kills);
            m_game.LeaveRun();
        }
    }

    /// The share of his health that one use of the squad's ability takes, and what he does by himself.
    void TryBoss(const std::string& level)
    {
        m_game.EnterRun(level, [] { SteppedGame::Profile().SetValue(ProfileKeys::RunCompanion, -1); });
        MakeInvincible();
        const Ref<Boss> boss = Boss::Instance();
        const float whole = boss->Health()->Health();
        SquadAbility& ability = *SteppedGame::World()->m_levelSquad->Abilities.front();
        Vector3 last = boss->Transform().Position();
        double way = 0.0;
        Pass(Seconds, [&](float) {
            way += static_cast<double>(Distance(boss->Transform().Position(), last));
            last = boss->Transform().Position();
        });
        Tell("boss of " + level + ": metres", way);
        while (!ability.IsReady() || !boss->Health()->CanBeAttackedByCompanion())
            m_game.Step();
        const float before = boss->Health()->Health();
        UseAbilities();
        while (ability.IsActive())
            m_game.Step();
        Tell("boss of " + level + ": % lost to one use of the Band",
             static_cast<double>(100.0f * (before - boss->Health()->Health()) / whole));
        m_game.LeaveRun();
    }

    void TryRide(const std::string& level)
    {
        m_game.EnterRun(level);
        MakeInvincible();
        while (!GameContext::Instance()->PlayerMovement->OnVehicle())
            m_game.Step();
        const float start = Player().z;
        Pass(Seconds);
        Tell(level + ": metres", static_cast<double>(Player().z - start));
        m_game.LeaveRun();
    }

private:
    static constexpr float Toughness = 1e5f; // of targets, which have to last

    static PlayerAttack& Attack() { return *GameContext::Instance()->PlayerAttack; }
    static Vector3 Player() { return SteppedGame::World()->m_playerPhysics->Transform().Position(); }
    /// Until the run ends.
    static void CountKills(int& kills)
    {
        GameContext::Instance()->ZombieManager->OnZombieKilled.Add(&Attack(), [&](SceneObject&) { ++kills; });
        GameContext::Instance()->ZombieDamage->OnZombiesExploded.Add(
            &Attack(), [&](const auto& dead, auto, auto*) { kills += static_cast<int>(dead.size()); });
    }
    void Tell(const std::string& what, double figure) { m_table.Add(what, m_rate, figure); }

    void Pass(float seconds, const std::function<void(float now)>& beforeFrame = {})
    {
        const int frames = static_cast<int>(std::lround(seconds * static_cast<float>(Rates[m_rate])));
        for (int frame = 0; frame < frames; ++frame)
        {
            if (beforeFrame)
                beforeFrame(static_cast<float>(frame) / static_cast<float>(Rates[m_rate]));
            m_game.Step();
        }
    }
    /// A finger is no faster on a faster device: five pulls a second.
    static void PullTrigger(HeldKeys& keys, float now)
    {
        const WeaponBehaviour* weapon = Attack().EquippedWeapon();
        const bool isHeld = weapon && weapon->FiringType() == WeaponFireType::AUTOMATIC;
        keys.Hold(Key::Space, isHeld || std::fmod(now, 0.2f) < 0.1f);
    }
    static void UseAbilities()
    {
        if (const auto& squad = SteppedGame::World()->m_levelSquad)
            for (const OwnedAbility& ability : squad->Abilities)
                ability->Trigger();
    }
    static void KeepRoadEmpty()
    {
        ZombieManager& zombies = *GameContext::Instance()->ZombieManager;
        for (const auto& placement : zombies.ZombieSpawn()->m_ZombieSpawnSections)
            placement.m_zombieSpawnSection->m_zombieDefinitions.clear();
        SteppedGame::ClearTheRoad();
    }
    static ZombieBehaviour& Call(const Vector3& place)
    {
        ZombieSpawnData wanted;
        wanted.NewZombiePos = Player() + place;
        wanted.ZombieProx = ZombieProxy::Easy;
        wanted.LyingDownChanceOverride = wanted.EatingChanceOverride = 0.0f;
        wanted.AlertOverride = 1.0f;
        return *GameContext::Instance()->ZombieManager->SpawnZombie(wanted)->GetComponent<ZombieBehaviour>();
    }
    static ZombieBehaviour& CallTough(const Vector3& place)
    {
        ZombieBehaviour& zombie = Call(place);
        zombie.SetMovementPaused(true);
        zombie.ApplyDamage(zombie.CurrentHealth() - Toughness, {});
        return zombie;
    }

    size_t m_rate;
    Table& m_table;
    SteppedGame m_game;
};

} // namespace

int main(int count, char** arguments)
{
    const int tries = count > 1 ? std::max(std::atoi(arguments[1]), 1) : 3;
    const std::vector<std::string> asked(arguments + std::min(count, 2), arguments + count);
    const auto isAsked = [&](const std::string& subject) {
        return asked.empty() || std::ranges::find(asked, subject) != asked.end();
    };
    Table table;
    for (size_t rate = 0; rate < Rates.size(); ++rate)
    {
        Laboratory laboratory(rate, table);
        const auto attempt = [&](const std::string& subject, const auto& measure) {
            for (int run = 0; run < tries && isAsked(subject); ++run)
            {
                Random::Seed(run);
                measure();
            }
        };
        attempt("running", [&] { laboratory.TryRunning(); });
        attempt("band", [&] { laboratory.TryBand(); });
        for (const std::string level : {"ClerksField", "WrensTale3"})
            attempt("boss", [&] { laboratory.TryBoss(level); });
        for (const std::string level : {"Trolley", "Plough", "FireEngine"})
            attempt("rides", [&] { laboratory.TryRide(level); });
        for (const auto& companion : Utils::GetCompanionList())
            attempt("companions", [&] { laboratory.TryCompanion(*companion); });
        for (const auto& weapon : WeaponsToTry())
            if (!weapon->IsMounted())
                attempt(isAsked("weapons") ? "weapons" : NameOf(*weapon), [&] {
                    laboratory.TryWeapon(*weapon, false);
                    laboratory.TryWeapon(*weapon, true);
                });
    }
    table.Print(tries);
}
