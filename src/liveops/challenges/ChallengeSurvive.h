#pragma once

#include "liveops/challenges/Challenge.h"

/// The run is to be survived, perhaps without a single miss.
class ChallengeSurvive : public Challenge
{
public:
    explicit ChallengeSurvive(::ChallengeDefinition& definition);

    void OnRunOver(bool playerSurvived) override;

protected:
    void OnBulletFired(bool previouslyHeld, WeaponBehaviour* weapon, const Kills& kills, bool anyZombiesHit) override;

private:
    bool m_hasMissed = false; // where that matters
};
