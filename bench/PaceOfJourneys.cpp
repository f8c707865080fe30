// How the side stories play, and the events that run this week: a scripted beginner and one who knows the game try each
// stage several times, with the power that the tier advises. Tiers and stages count from 1; 0 and no name stand for
// all.
//
//     bench_PaceOfJourneys [tries [event [tier [stage]]]]
#include "Journeys.h"
#include "Tries.h"

#include <cstdlib>

int main(int count, char** arguments)
{
    const auto numberAt = [&](int place) { return count > place ? std::atoi(arguments[place]) : 0; };
    const std::string wantedEvent = count > 2 ? arguments[2] : "";
    const int wantedTier = numberAt(3);
    const int wantedStage = numberAt(4);
    SteppedGame game({.frame = PhoneFrame, .online = true});
    game.StartMenus();
    for (const auto& event : SideStoriesAndEvents(game))
        for (int tier = 0; event->GetDifficulty(tier); ++tier)
            for (int index = 0; index < event->GetNumStages(); ++index)
            {
                if ((!wantedEvent.empty() && wantedEvent != event->m_eventUIPrefabName) ||
                    (wantedTier && wantedTier != tier + 1) || (wantedStage && wantedStage != index + 1))
                    continue;
                const EventStageDefinition& stage = *event->GetStage(index);
                const TrainedWeapon weapon = WeaponForJourney(*event, stage, *event->GetDifficulty(tier));
                TryWithBoth(game, stage.m_stageName + " tier " + std::to_string(tier + 1) + " with " + weapon.Name(),
                            count > 1 ? std::max(numberAt(1), 1) : 10,
                            [&] { EnterJourney(game, event, tier, index, [&] { Take(weapon); }); });
            }
}
