// What it costs to run in company: a dog, the Band and their ability that lasts, among sixty of the dead. With a
// folder it films instead what an ability does on the Band's road.
//
//     bench_Band [folder ability [pictures]]
#include "Crowd.h"
#include "Stages.h"
#include "Stopwatch.h"
#include "Target.h"
#include "base/Format.h"
#include "companions/Squad.h"
#include "content/companions/CompanionDefinition.h"
#include "engine/picture/Picture.h"
#include "game/GameModeManager.h"
#include "support/ScriptedPlayer.h"

#include <cstdio>
#include <cstdlib>
#include <vector>

using namespace engine;

namespace
{

const std::string Road = "Bandstand";
constexpr size_t LongestRun = 2000; // frames

// Measure relies on repeated loads giving the same object: it changes m_duration first, and
// EnterWith then asks for the ability by its name again.
SquadAbilityData& AbilityNamed(const std::string& name)
{
    return *Assets::Load<SquadAbilityData>("definitions", "Abilities/" + name);
}

// The profile and the header are changed in the callback of EnterRun. The header's list is
// replaced by this single ability, which is why Ability() can take the front one.
void EnterWith(SteppedGame& game, const std::string& ability, int companion)
{
    game.EnterRun(Road, [&] {
        PlayerProfile& profile = SteppedGame::Profile();
        profile.SetValue(ProfileKeys::RunCompanion, companion);
        auto& header =
            *Assets::Load<LevelDefinitionHeader>("definitions", "LevelDefinitions/Headers/" + Road + "Header");
        SquadAbilityData& data = AbilityNamed(ability);
        data.m_initialCooldown = 1.0f;
        header.m_levelSquadData.m_abilities = {&data};
    });
}

SquadAbility& Ability()
{
    return *SteppedGame::World()->m_levelSquad->Abilities.front();
}

void Measure()
{
    SteppedGame game({.frame = PhoneFrame});
    game.StartMenus();
    game.SelectQuality(QualitySetting::Low);
    // Hooks onto the loading of the game scene, so it has to come before EnterWith.
    MakeRoomForCrowds();
    AbilityNamed("FireTogether").m_duration = 1000.0f;
    EnterWith(game, "FireTogether", 0);
    MakeInvincible();
    ScriptedPlayer player;
    std::vector<double> frames, computed, alive;
    while (!GameContext::Instance()->GameModeManager->m_runCompleted && frames.size() < LongestRun)
    {
        // Refilling, triggering and the player's own play stay outside the clock; only the step is
        // timed.
        FillUpCrowd();
        Ability().Trigger();
        player.Play();
        alive.push_back(static_cast<double>(GameContext::Instance()->ZombieManager->Zombies().size()));
        // Taken around the same step as the time on the clock, but counts what this thread
        // computed. The limits below are held against this figure, so that other work on the
        // machine weighs less.
        const double start = ThreadTime();
        frames.push_back(Milliseconds([&] { game.Step(); }));
        computed.push_back(ThreadTime() - start);
    }
    std::printf("%zu frames with %.0f alive and %zu in the squad: median %.2f ms, worst of a thousand %.2f ms "
                "(%.2f ms without what others took of the processor)\n",
                frames.size(), Quantile(alive, 0.5), SteppedGame::World()->m_levelSquad->Companions.size(),
                Quantile(frames, 0.5), Quantile(frames, 0.999), Quantile(computed, 0.999));
    TellTarget("a step with a dog and the Band, in computing time", Quantile(computed, 0.5), 2, "ms");
    TellTarget("its worst in a thousand", Quantile(computed, 0.999), 5, "ms");
    player.LetGo();
}

void Film(const std::string& folder, const std::string& ability, int pictures)
{
    constexpr int FramesBetween = 6;
    SteppedGame game({.display = EngineSettings::Display::OffScreen, .frame = PhoneFrame});
    game.StartMenus();
    EnterWith(game, ability, 0);
    MakeInvincible();
    ScriptedPlayer player;
    while (!Ability().IsReady() && !Ability().IsActive()) // some start by themselves
    {
        player.Play();
        game.Step();
    }
    // With 24 pictures this is 144 frames, of which 0, 6, 12 and so on up to 138 are saved,
    // numbered 000 to 023.
    for (int frame = 0; frame < pictures * FramesBetween; ++frame)
    {
        FillUpCrowd(25.0f, 45.0f, 12);
        // Picture 000 is taken before the trigger, and so shows the road without the ability
        // unless that started by itself. Picture 001 is saved after the very step that follows the
        // trigger.
        if (frame == FramesBetween)
            Ability().Trigger();
        player.Play();
        game.Step();
        if (frame % FramesBetween == 0)
            game.SavePicture(base::Format("{0}/{1}-{2:000}.png", folder, ability, frame / FramesBetween));
    }
    player.LetGo();
}

} // namespace

int main(int count, char** arguments)
{
    // A folder without an ability isn't enough for a film: then the measuring runs.
    if (count > 2)
        Film(arguments[1], arguments[2], count > 3 ? std::atoi(arguments[3]) : 24);
    else
        Measure();
}
