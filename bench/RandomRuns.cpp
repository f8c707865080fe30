// Plays runs of all modes as chance has it: the road, what is taken along of what a player has by then, and whose hands
// play. Each process plays its share in one game without an end, so that whatever piles up shows. Tells of every
// warning in the log, and what memory the game had in use from beginning to end.
//
//     bench_RandomRuns [runs [first run [processes]]]     "1 NUMBER" repeats a run alone
#include "Crowd.h"
#include "DailyRoad.h"
#include "Journeys.h"
#include "LongGame.h"
#include "Presets.h"
#include "Processes.h"
#include "Stages.h"
#include "companions/CompanionQueries.h"
#include "content/companions/CompanionDefinition.h"
#include "content/economy/GachaDefinitions.h"
#include "engine/assets/Assets.h"
#include "engine/maths/Random.h"
#include "engine/time/Time.h"
#include "player/dying/PlayerDeath.h"
#include "profile/ProfileEditingDebug.h"
#include "profile/SpecialAmmoHelpers.h"
#include "support/NewPlayer.h"
#include "support/RandomPlayer.h"
#include "utils/Constants.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <map>
#include <random>

namespace
{

// At most so many for each process, spread evenly over its runs.
constexpr int Reports = 10;

// Plays all its runs in one game. The number of a run chooses its mode and seeds its chances; then
// a profile is loaded, the mode entered, the run played and the game brought back to the hub for
// the next. A fault ends only the run it happens in, as the game is restarted after it.
class RandomRuns
{
public:
    RandomRuns() { m_game.StartMenus(); }

    /// How many of them had something to complain of.
    int Play(int first, int count)
    {
        int faults = 0;
        for (int run = first; run < first + count; ++run)
        {
            faults += !Play(run);
            const int done = run - first + 1;
            // True whenever another tenth is done, by whole-number division. Of 25 runs the first
            // reports come after the 3rd, the 5th and the 8th; with ten runs or fewer there is one
            // after each.
            if (done * Reports / count > (done - 1) * Reports / count)
                Report(first, run);
        }
        return faults;
    }

private:
    void Report(int first, int last) const
    {
        std::printf("runs %d to %d, %.1f hours, %.1f MB in use:", first, last, m_seconds / 3600, MemoryInUse());
        for (const auto& [mode, runs] : m_runs)
            std::printf(" %s %d (%d won)", mode.c_str(), runs.played, runs.won);
        std::printf("\n");
        std::fflush(stdout);
    }

    struct Count
    {
        int played = 0;
        int won = 0;
    };
    struct Mode
    {
        const char* name;
        // The functions only enter the run; playing it is the same for all modes.
        std::string (RandomRuns::*enter)(); // returns which one
    };

    bool Play(int run)
    {
        static constexpr Mode Modes[] = {
            {"story", &RandomRuns::EnterStage},          {"elite", &RandomRuns::EnterEliteStage},
            {"side story", &RandomRuns::EnterSideStory}, {"event", &RandomRuns::EnterEvent},
            {"daily road", &RandomRuns::EnterDailyRoad}, {"endgame road", &RandomRuns::EnterEndgameRoad},
            {"tutorial", &RandomRuns::EnterTutorial}};
        // Neighbouring runs have different modes: run 9 is 9 % 7 = 2, a side story. The number
        // must not be negative, as it would index before the table.
        const Mode& mode = Modes[run % std::ssize(Modes)];
        // Both sources of chance start from the number: this one for the choices made here, the
        // engine's for the game itself. Another draw added anywhere changes all later choices of
        // the same run.
        m_random.seed(static_cast<unsigned>(run));
        engine::Random::Seed(run);
        std::string which = mode.name;
        std::vector<std::string> complaints;
        try
        {
            BecomeSomebody();
            // If entering throws, nothing is added, and the complaint names the mode alone.
            which += ", " + (this->*mode.enter)();
            Count& runs = m_runs[mode.name];
            // Counted once it is entered. A run that throws later counts as played but not won,
            // and its time is not added.
            ++runs.played;
            const double start = engine::Time::UnscaledGame();
            runs.won += PlayToTheEnd();
            m_seconds += engine::Time::UnscaledGame() - start;
            GoHome();
        }
        catch (const std::exception& fault)
        {
            complaints.push_back(fault.what());
            // The fault may have come in the midst of a tutorial. Were this left set, the next run
            // would be played as a new player's, whatever its mode.
            m_isNewPlayer = false;
            m_game.HaveTutorial(false);
            m_game.Restart();
        }
        // After going home or restarting, so that what the log says on the way back still belongs
        // to this run. A run that threw may have complaints from the log as well.
        std::ranges::move(m_game.TakeComplaints(), std::back_inserter(complaints));
        for (const std::string& complaint : complaints)
            std::printf("run %d (%s): %s\n", run, which.c_str(), complaint.c_str());
        std::fflush(stdout);
        return complaints.empty();
    }

    // From 0 to limit - 1. The limit must be above zero, as it divides.
    int Below(std::ptrdiff_t limit) { return static_cast<int>(m_random() % static_cast<size_t>(limit)); }
    template <typename List>
    auto& AnyOf(List& list)
    {
        // The list must not be empty. What comes back is a reference into it, so the list has to
        // outlive its use.
        return list.at(static_cast<size_t>(Below(std::ssize(list))));
    }

    /// Anywhere in the story, past the tutorial.
    void BecomeSomebody()
    {
        std::vector<ProfilePreset*> presets = engine::Resources::LoadAll<ProfilePreset>("ProfilePresets");
        // That beginning belongs to EnterTutorial.
        std::erase_if(presets, [](const ProfilePreset* preset) { return preset->Name() == "New player"; });
        GoOnFrom(*AnyOf(presets));
    }

    /// Of what they have.
    void TakeAnything()
    {
        PlayerProfile& profile = SteppedGame::Profile();
        Utils::WeaponList weapons = Utils::GetWeaponList({.equippableOnly = true, .availableOnly = true});
        std::ranges::shuffle(weapons, m_random);
        // At least one weapon, at most one for each slot, and no more than there are: with two
        // weapons and a draw of three, two stay. Without std::min the list would grow by empty
        // entries, which are dereferenced below. As the list is shuffled, cutting its end leaves a
        // chance selection.
        weapons.resize(std::min(weapons.size(), size_t{1} + static_cast<size_t>(Below(Constants::NumWeaponSlots))));
        // Goes through all slots, not only those filled, so that nothing the preset had in the
        // others comes along.
        for (int slot = 0; slot < Constants::NumWeaponSlots; ++slot)
            profile.SetValue(ProfileKeys::RunWeaponSlotContents(slot), slot < std::ssize(weapons)
                                                                           ? weapons[static_cast<size_t>(slot)]->Name()
                                                                           : std::string(Constants::WeaponSlotNone));
        for (const auto& weapon : weapons)
            for (const auto& ammunition :
                 GameContext::Instance()->BalancingManager->GachaDefinitions()->m_AmmoDefinitions)
                if (ammunition.m_weaponClass == weapon->m_class && Below(2) == 0)
                    SpecialAmmoHelpers::SetSelectedAmmo(weapon->m_class, weapon->m_weaponIndex, ammunition.m_ammoType,
                                                        true);
        // With -1 in the list from the start, AnyOf has something to draw even if no companion can
        // be taken.
        std::vector<int> companions = {-1};
        for (const auto& companion : Utils::GetCompanionList())
            if (companion->m_equippable && Utils::GetCompanionLevel(companion->m_companionIndex, false) >= 0)
                companions.push_back(companion->m_companionIndex);
        profile.SetValue(ProfileKeys::RunCompanion, AnyOf(companions));
    }

    std::string EnterStage() { return EnterStage(false); }
    std::string EnterEliteStage() { return EnterStage(true); }
    std::string EnterStage(bool elite)
    {
        const int newest = StoryStage::Newest(SteppedGame::Profile()).IndexInStory();
        // The newest stage may be drawn too, hence the + 1: if its index is 7, the draw is from 0
        // to 7.
        const std::string level = LevelsToPlay("").at(static_cast<size_t>(Below(newest + 1)));
        ::EnterStage(m_game, level, elite, [this] { TakeAnything(); });
        return level;
    }

    std::string EnterSideStory() { return EnterJourney(true); }
    std::string EnterEvent() { return EnterJourney(false); }
    std::string EnterJourney(bool isSideStory)
    {
        auto all = SideStoriesAndEvents(m_game);
        // Drops the events of the other kind, as both come in one list.
        std::erase_if(
            all, [=](const auto& event) { return (event->TrackType == EventTrackType::SideStory) != isSideStory; });
        const auto event = AnyOf(all);
        // Tier 0 is taken for granted, and the others are counted until one is missing. With tiers
        // 0, 1 and 2 the loop stops at 3, and the draw is from 0 to 2.
        int tiers = 1;
        while (event->GetDifficulty(tiers))
            ++tiers;
        const int tier = Below(tiers);
        const int index = Below(event->GetNumStages());
        const EventStageDefinition& stage = *event->GetStage(index);
        const TrainedWeapon lent = WeaponForJourney(*event, stage, *event->GetDifficulty(tier));
        // A single slot with a weapon number of 0 or more is enough for the lent weapon to be
        // taken. Otherwise the player goes with a selection of their own.
        const bool lends = std::ranges::any_of(stage.m_weaponSlots, [](int weapon) { return weapon >= 0; });
        ::EnterJourney(m_game, event, tier, index, [&] {
            if (lends)
                Take(lent);
            else
                TakeAnything();
        });
        return stage.m_stageName;
    }

    std::string EnterDailyRoad() { return EnterDay(false); }
    std::string EnterEndgameRoad() { return EnterDay(true); }
    std::string EnterDay(bool isEndgame)
    {
        // Points into the balancing data rather than at copies, so the loop below has to go by
        // reference.
        std::vector<const DailyModeDefinition*> days;
        for (const auto& day : GameContext::Instance()->BalancingManager->DailyModeDefinitions()->m_definitions)
            if (day.m_isZQ1Mode == isEndgame)
                days.push_back(&day);
        const DailyModeDefinition& day = *AnyOf(days);
        OpenDailyRoad(m_game, day);
        m_game.Click("Play");
        m_game.WaitForLevel();
        return day.m_stageName;
    }

    /// A new player's first run, with all that it explains.
    std::string EnterTutorial()
    {
        // Wipes the profile that BecomeSomebody has just loaded. Clearing it and turning the
        // tutorial on come before the game starts again, so that it starts with both.
        ProfileEditingDebug::ClearProfile();
        m_game.HaveTutorial(true);
        m_game.StartGameAgain();
        m_game.StepUntil(&GameContext::Initialised);
        m_game.WaitForOpening();
        // Last, when the run has been reached; PlayToTheEnd and GoHome go by it.
        m_isNewPlayer = true;
        return "the first run";
    }

    bool PlayToTheEnd()
    {
        const engine::Ref<WorldManager> world = SteppedGame::World();
        // The world goes away when the level is left at its end, while death leaves it standing.
        // That is why a missing world is returned as a win below, and why it is asked for first.
        const auto isOver = [&] { return !world || !GameContext::Instance()->PlayerDeath->IsAlive(); };
        if (m_isNewPlayer)
        {
            // Gets the game itself, so there is no Step in this loop, unlike the one below.
            NewPlayer player(m_game);
            while (!isOver())
                player.Play();
            return !world;
        }
        const bool isInvincible = Below(2) == 0; // and sees the end
        if (isInvincible)
            MakeInvincible();
        AnyPlayer player;
        WayAround wayAround;
        // Whoever is still alive on the road after LongestStage frames has not won, but that alone
        // is no complaint.
        for (int frame = 0; frame < LongestStage && !isOver(); ++frame)
        {
            player.Play();
            if (isInvincible)
                wayAround.Check();
            m_game.Step();
        }
        return !world;
    }

    void GoHome()
    {
        m_game.LeaveRun();
        // Reads the flag and clears it at once, so that only a tutorial is followed by a restart
        // without it.
        if (std::exchange(m_isNewPlayer, false))
        {
            m_game.HaveTutorial(false);
            m_game.Restart();
        }
        ReturnToHub(m_game);
    }

    LongGame m_game{{.frame = PhoneFrame, .online = true}};
    // Seeded anew by each run, so its first state does not matter.
    std::mt19937 m_random;
    std::map<std::string, Count> m_runs;
    bool m_isNewPlayer = false; // in the tutorial
    double m_seconds = 0;       // of the game's clock
};

} // namespace

int main(int count, char** arguments)
{
    const auto argument = [&](int place, int usual) { return count > place ? std::atoi(arguments[place]) : usual; };
    const int runs = argument(1, 1000);
    const int first = argument(2, 0);
    // Whoever names a first run most likely wants to look at it alone, so then it is one process
    // here, without children; otherwise three.
    const int processes = argument(3, count > 2 ? 1 : 3);
    if (processes == 1)
        return RandomRuns().Play(first, runs) == 0 ? EXIT_SUCCESS : EXIT_FAILURE;

    std::vector<std::vector<std::string>> shares;
    for (int process = 0; process < processes; ++process)
    {
        // Each share ends where the next begins, so no run is lost or played twice, even if the
        // division leaves a rest: 1000 runs in three processes become 333, 333 and 334, beginning
        // at 0, 333 and 666.
        const int begin = runs * process / processes;
        const int end = runs * (process + 1) / processes;
        // The "1" at the end makes the child play its share itself instead of dividing it again.
        shares.push_back({std::to_string(end - begin), std::to_string(first + begin), "1"});
    }
    return RunAgainWith(shares, shares.size()) == 0 ? EXIT_SUCCESS : EXIT_FAILURE;
}
