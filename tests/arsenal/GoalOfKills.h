#pragma once

#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "liveops/challenges/Challenge.h"
#include "liveops/challenges/ChallengeManager.h"
#include "player/attacking/PlayerAttack.h"
#include "player/running/PlayerMovement.h"

#include <memory>

/// A goal of the present run that counts all who die and is never reached.
inline std::unique_ptr<Challenge> GoalOfKills()
{
    static ChallengeDefinition kills = [] {
        ChallengeDefinition definition;
        definition.m_target = Challenge::Target::ZOMBIE;
        definition.m_repetitions = 100'000;
        return definition;
    }();
    const auto game = GameContext::Instance();
    std::unique_ptr<Challenge> goal = Challenge::Create(kills);
    goal->Init(*game->WorldManager->m_challengeManager, {game->PlayerAttack, game->PlayerMovement, {}, {}});
    return goal;
}
