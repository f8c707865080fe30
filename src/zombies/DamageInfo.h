#pragma once

#include "engine/objects/Ref.h"
#include "zombies/DismemberType.h"
#include "zombies/KnockBackInfo.h"

#include <string>

class Ammo;
class CompanionBehaviour;
class ProjectileBehaviour;
class WeaponBehaviour;

/// One hit on one zombie. Weapons fill it in, ZombieDamage deals it and writes down what came of it.
struct DamageInfo
{
    ENGINE_RECORD(DamageInfo)

    float damageAmount = 0.0f;
    float delayedExplosionDamage = 0.0f; // that an explosion of the same shot will deal later
    bool explodes = false; // a burst is on its way; when all are out, an explosive round hurts like any other
    bool isCriticalHit = false;
    DismemberType dismemberType = DismemberType::None; // the cut asked for; afterwards the one made
    engine::Ref<Ammo> ammo;
    bool fatal = false; // told afterwards
    bool pointBlank = false;
    bool ignoreArmour = false;
    KnockBackInfo knockbackInfo;
    KnockBackInfo delayedExplosionKnockback; // played at once when that explosion is going to kill
    std::string deathAnimation = "Default";
    engine::Ref<WeaponBehaviour> weapon;
    engine::Ref<CompanionBehaviour> companion;
    engine::Ref<ProjectileBehaviour> projectile;
    bool CreateOpenWound = false; // in place of a cut
};
