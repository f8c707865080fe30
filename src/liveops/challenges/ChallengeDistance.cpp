#include "liveops/challenges/ChallengeDistance.h"

#include "player/running/PlayerMovement.h"

ChallengeDistance::ChallengeDistance(::ChallengeDefinition& definition) : Challenge(definition)
{
    definition.m_repetitions = 1;
}

void ChallengeDistance::Update()
{
    if (Completions() == 0 && m_run.playerMovement &&
        m_run.playerMovement->Transform().Position().z >= static_cast<float>(m_challengeDefinition.m_count))
        IncrementProgress(1);
}
