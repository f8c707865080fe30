/*
 * Gives tests a run with a dog: ways to reach it, to ask where it is and which pose it shows, and
 * to lay props in its way. Call Run() or RunWith() with a companion first, because Dog() follows
 * the level's companion without a check.
 */
#pragma once

#include "SquadRun.h"

#include "engine/animation/Animator.h"
#include "engine/objects/Objects.h"

/// The player has a dog with them.
class SquadDogTest : public SquadRunTest
{
protected:
    static CompanionBehaviour& Dog() { return *World()->m_companion->GetComponentInChildren<CompanionBehaviour>(); }
    static bool RunsAhead() { return Dog().Transform().Position().z > Player().z + 4.0f; }
    static bool Poses(engine::NameHash state) { return Dog().Animator()->CurrentState().Is(state); }
    static bool IsLeaping() { return Poses(CompanionBehaviour::STATE_JUMP01); }

    // Turn is in degrees about the upright axis; 90 lays a prop that points along the road across
    // it.
    static void Place(const char* prop, const engine::Vector3& place, float turn = 0.0f)
    {
        const auto original = engine::Assets::Load<engine::SceneObject>("level_environment", prop);
        engine::Instantiate(*original, place, engine::Quaternion::Euler(0.0f, turn, 0.0f));
    }
    static void StandBarrier(const engine::Vector3& place) { Place("Props/Barrier", place); }
};
