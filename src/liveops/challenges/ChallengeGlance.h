#pragma once

#include "liveops/challenges/Challenge.h"

class CompanionBehaviour;

/// Counts how often the player brushes past a zombie, or is saved at the last moment.
class ChallengeGlance : public Challenge
{
public:
    using Challenge::Challenge;

protected:
    void Subscribe() override;
    void OnPlayerStumble(float direction, ZombieBehaviour* zombie, int force) override;

private:
    void OnZombieShanked(engine::SceneObject*) { IncrementProgress(1); }
    void OnZombieKilledByLastChanceWeapon(engine::SceneObject&, WeaponBehaviour*) { IncrementProgress(1); }
    void OnZombieKilledByLifeSaverCompanion(engine::SceneObject&, CompanionBehaviour&) { IncrementProgress(1); }
};
