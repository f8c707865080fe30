// What each weapon costs at its last level, held down before sixty of the dead, with its ability used again and again.
// All is in the processor's time, so that a busy machine matters little.
//
// - A step may take 2 ms, and 5 ms the worst in a thousand.
// - Memory: spells of fire, each followed by rest, until one leaves the heap as it was. Pools fill in the first ones;
//   what is never given back would grow in every one.
// - With "picture": what it adds to a frame of bare hands, at 1280 × 720 on the lowest tier. It may add 4 ms. Threads
//   that share a core slow each other down, so each frame is set against a fixed piece of painting just after it, and
//   the whole table, which comes last, is for the moment at which that went fastest. It is the median of several
//   rounds.
//
//     bench_Weapons [picture] [weapon...]
#include "Arms.h"
#include "Crowd.h"
#include "Stages.h"
#include "Stopwatch.h"
#include "Target.h"
#include "engine/objects/Objects.h"
#include "engine/picture/Picture.h"
#include "engine/picture/RenderTexture.h"
#include "weapons/ammo/AmmoComponent.h"
#include "zombies/ZombieBehaviour.h"

#include <malloc.h>

#include <cstdio>
#include <map>
#include <thread>

using namespace engine;

namespace
{

constexpr int TimedFrames = 1000;
constexpr int FramesOfASpell = 240; // of fire, with the ability once in its middle
constexpr int FramesOfRest = 200;
constexpr int MostSpells = 60;
constexpr long SettledBytes = 2048; // the level's own comings and goings make as much
constexpr int FramesBetweenDrawn = 6;
constexpr int Rounds = 3;
constexpr double MostAdded = 4.0; // milliseconds

/// Somebody who never runs dry, and never out of targets.
class Gunner
{
public:
    Gunner(SteppedGame& game, const WeaponDefinition& weapon, int skin) : m_game(game)
    {
        Random::Seed(1);
        EnterRunWith(game, "Level01", weapon, weapon.NumWeaponLevels() - 1, skin);
        MakeInvincible();
        game.Step(40); // the weapon is drawn
        m_weapon = Attack().EquippedWeapon();
        Attack().OnBulletFiredEvent.Add(&Attack(), [this](auto&&...) { ++m_shots; });
    }
    ~Gunner()
    {
        m_keys.LetGo();
        m_game.LeaveRun();
    }

    int Shots() const { return m_shots; }
    static void Halt()
    {
        const Curve standstill = Curve::Constant(0.0f);
        GameContext::Instance()->PlayerMovement->ApplySpeedMultiplierLerpCurve(&standstill, PhoneFrame);
    }

    /// Before each frame of fire.
    void Aim(size_t living = Crowd)
    {
        FillUpCrowd(4.0f, 50.0f, living);
        const int frame = m_frame++ % FramesOfASpell;
        if (frame % (FramesOfASpell / 4) == 0)
            Supply();
        KeepFiring(m_keys);
        m_keys.Hold(Key::E, frame >= FramesOfASpell / 2 && frame < FramesOfASpell / 2 + 2);
    }
    void Rest()
    {
        m_keys.LetGo();
        for (int frame = 0; frame < FramesOfRest; ++frame, m_game.Step())
            SteppedGame::ClearTheRoad();
        // A runner would leave the fallen behind, those too of whom nothing is to be seen any more.
        for (const ZombieBehaviour* fallen : FindComponents<ZombieBehaviour>(Inactive::Include))
            GameContext::Instance()->ZombieManager->DestroyZombie(*fallen->GetObject());
        m_game.Step(2);
    }

private:
    static PlayerAttack& Attack() { return *GameContext::Instance()->PlayerAttack; }

    void Supply()
    {
        if (!m_weapon->AmmoComponent())
            return;
        m_weapon->AmmoComponent()->RefillAmmo();
        m_weapon->OnAmmoCollected();
        if (Attack().AnyNonSpecialWeaponEquipped() && Attack().EquippedWeapon() != m_weapon)
            Attack().EquipWeapon(PlayerAttack::PrimaryWeaponListIndex, false);
    }

    SteppedGame& m_game;
    WeaponBehaviour* m_weapon = nullptr;
    HeldKeys m_keys;
    int m_frame = 0;
    int m_shots = 0;
};

long BytesInUse()
{
    const struct mallinfo2 heap = mallinfo2();
    return static_cast<long>(heap.uordblks + heap.hblkhd);
}

Worst g_median, g_worst, g_added;
int g_growing = 0;

void MeasureSteps(const std::string& weapon, SteppedGame& game, Gunner& gunner)
{
    std::vector<double> steps;
    for (int frame = 0; frame < TimedFrames; ++frame)
    {
        gunner.Aim();
        const double start = ThreadTime();
        game.Step();
        steps.push_back(ThreadTime() - start);
    }
    std::printf("step: median %.2f ms, worst of a thousand %.2f ms, worst %5.2f ms", Quantile(steps, 0.5),
                Quantile(steps, 0.999), Quantile(steps, 1.0));
    g_median.Add(weapon, Quantile(steps, 0.5));
    g_worst.Add(weapon, Quantile(steps, 0.999));
}

void MeasureMemory(SteppedGame& game, Gunner& gunner)
{
    Gunner::Halt(); // else the land that comes and goes would count
    gunner.Rest();
    long growth = SettledBytes;
    int shots = 0;
    int spells = 0;
    for (; spells < MostSpells && growth >= SettledBytes; ++spells)
    {
        const long bytes = BytesInUse();
        shots = gunner.Shots();
        for (int frame = 0; frame < FramesOfASpell; ++frame, game.Step())
            gunner.Aim();
        gunner.Rest();
        growth = BytesInUse() - bytes;
    }
    std::printf("; heap %+6ld bytes in spell %2d, of %3d shots%s", growth, spells, gunner.Shots() - shots,
                growth < SettledBytes ? "" : ": GROWS");
    g_growing += growth >= SettledBytes;
}

/// Milliseconds of what it does: this thread's, and a core's share of those that paint the pixels in software.
double PictureTime(const std::function<void()>& work)
{
    const double threadBefore = ThreadTime();
    const double processBefore = ProcessTime();
    work();
    Picture::Capture(0, 0, 1, 1); // waits for the painters
    const double own = ThreadTime() - threadBefore;
    const double painters = ProcessTime() - processBefore - own;
    return own + painters / std::thread::hardware_concurrency();
}

/// Always the same work for the painters.
double MeasureYardstick()
{
    static RenderTexture small({640, 360});
    static RenderTexture large({1280, 720});
    return PictureTime([] {
        Picture::Blit(small, large);
        Picture::Blit(large, small);
    });
}

/// In multiples of the yardstick.
struct FrameCost
{
    double firing = 0.0;
    double ability = 0.0;
};

class FrameTable
{
public:
    void Measure(const std::string& name, SteppedGame& game, Gunner& gunner)
    {
        std::vector<double> frames[2];
        std::vector<double> yardsticks;
        for (int frame = 0; frame < FramesOfASpell; ++frame)
        {
            const bool draws = frame % FramesBetweenDrawn == 0;
            Picture::SetDrawing(draws);
            // As many bodies as bare hands see: that the fallen are drawn too is not the weapon's doing.
            const size_t fallen =
                FindComponents<ZombieBehaviour>().size() - GameContext::Instance()->ZombieManager->Zombies().size();
            gunner.Aim(Crowd - std::min(fallen, Crowd / 2));
            if (!draws)
            {
                game.Step();
                continue;
            }
            frames[frame * 2 / FramesOfASpell].push_back(PictureTime([&] { game.Step(); }));
            yardsticks.push_back(MeasureYardstick());
        }
        Picture::SetDrawing(false);
        const double yardstick = Quantile(yardsticks, 0.5);
        m_fastestYardstick = std::min(m_fastestYardstick, yardstick);
        if (std::ranges::find(m_names, name) == m_names.end())
            m_names.push_back(name);
        m_costs[name].push_back({Quantile(frames[0], 0.5) / yardstick, Quantile(frames[1], 0.5) / yardstick});
    }

    /// The first is what the others are compared with.
    void Print() const
    {
        std::printf("%-18s%12s%12s%14s\n", "ms of a frame", "firing", "it adds", "with ability");
        const FrameCost bare = MedianOf(m_names.front());
        for (const std::string& name : m_names)
        {
            const FrameCost cost = MedianOf(name);
            const FrameCost added{cost.firing - bare.firing, cost.ability - bare.ability};
            std::printf("%-18s%12.1f%+12.1f%+14.1f%s\n", name.c_str(), cost.firing, added.firing, added.ability,
                        std::max(added.firing, added.ability) > MostAdded ? "  TOO MUCH" : "");
            g_added.Add(name, std::max(added.firing, added.ability));
        }
    }

private:
    FrameCost MedianOf(const std::string& name) const
    {
        const auto median = [&](double FrameCost::* part) {
            std::vector<double> all;
            for (const FrameCost& cost : m_costs.at(name))
                all.push_back(cost.*part);
            return Quantile(all, 0.5) * m_fastestYardstick;
        };
        return {median(&FrameCost::firing), median(&FrameCost::ability)};
    }

    std::vector<std::string> m_names;
    std::map<std::string, std::vector<FrameCost>> m_costs; // one for each round
    double m_fastestYardstick = 1e9;                       // milliseconds
};

} // namespace

int main(int count, char** arguments)
{
    const bool draws = count > 1 && std::string_view(arguments[1]) == "picture";
    SteppedGame game(
        {.display = draws ? EngineSettings::Display::OffScreen : EngineSettings::Display::None, .frame = PhoneFrame});
    Picture::SetDrawing(false);
    game.StartMenus();
    game.SelectQuality(QualitySetting::Low);
    MakeRoomForCrowds();

    FrameTable table;
    const auto measure = [&](const std::string& name, const WeaponDefinition& weapon, int skin) {
        Gunner gunner(game, weapon, skin);
        if (draws)
            return table.Measure(name, game, gunner);
        std::printf("%-16s", name.c_str());
        MeasureSteps(name, game, gunner);
        MeasureMemory(game, gunner);
        std::printf("\n");
        std::fflush(stdout);
    };
    for (int round = 0; round < (draws ? Rounds : 1); ++round)
    {
        measure("bare hands", *Utils::GetWeaponDefinitionFromName("Unarmed"), Utils::WithoutSkin);
        for (const auto& weapon : WeaponsToTry({arguments + 1 + draws, arguments + count}))
        {
            measure(NameOf(*weapon), *weapon, Utils::WithoutSkin);
            if (NameOf(*weapon) == "Surveyor")
                for (const int sight : {0, 1})
                    measure("Surveyor sight " + std::to_string(sight), *weapon, sight);
        }
    }
    if (draws)
        table.Print();
    else
        TellTarget("weapons that keep more memory with every spell of fire", g_growing, 0, "of them");
    g_median.Tell("a step while a weapon fires", 2, "ms");
    g_worst.Tell("its worst in a thousand", 5, "ms");
    g_added.Tell("what a weapon adds to a drawn frame", MostAdded, "ms");
}
