#pragma once

#include "liveops/challenges/Challenge.h"

/// A place on the way to be reached, in metres along the level.
class ChallengeDistance : public Challenge
{
public:
    explicit ChallengeDistance(::ChallengeDefinition& definition);

    void Update() override;
};
