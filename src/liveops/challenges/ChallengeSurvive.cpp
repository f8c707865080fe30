/*
 * Counts a run as achieved only when it was survived and, where the definition's m_missingResets
 * is set, no shot before its end went without hitting a zombie.
 */
#include "liveops/challenges/ChallengeSurvive.h"

ChallengeSurvive::ChallengeSurvive(::ChallengeDefinition& definition) : Challenge(definition)
{
    definition.m_repetitions = 1;
}

void ChallengeSurvive::OnBulletFired(bool previouslyHeld, WeaponBehaviour* weapon, const Kills& kills,
                                     bool anyZombiesHit)
{
    Challenge::OnBulletFired(previouslyHeld, weapon, kills, anyZombiesHit);
    if (!anyZombiesHit && m_challengeDefinition.m_missingResets)
        m_hasMissed = true;
}

void ChallengeSurvive::OnRunOver(bool playerSurvived)
{
    if (playerSurvived && !m_hasMissed)
        IncrementProgress(1);
}
