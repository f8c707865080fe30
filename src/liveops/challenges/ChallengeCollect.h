#pragma once

#include "liveops/challenges/Challenge.h"

class Waypoint;

/// Crates to be opened, or waypoints to be passed.
class ChallengeCollect : public Challenge
{
public:
    using Challenge::Challenge;

protected:
    void Subscribe() override;

private:
    void OnWeaponCrateCollected();
    void OnWaypointCollected(Waypoint& waypoint);
};
