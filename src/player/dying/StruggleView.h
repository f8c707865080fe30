#pragma once

#include "engine/maths/Quaternion.h"
#include "engine/maths/Vector.h"
#include "engine/objects/Ref.h"
#include "engine/routines/Routine.h"

class ZombieBehaviour;

/// Others who were about to grab the player too make room, so that the fight and whoever comes to help are seen.
engine::Routine ClearStruggleView(engine::Vector3 player, engine::Quaternion faced,
                                  engine::Ref<ZombieBehaviour> attacker);
