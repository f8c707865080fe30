#pragma once

#include "base/Enum.h"
#include "engine/maths/Vector.h"
#include "engine/types/Type.h"

#include <cstdint>

/// How a hit shoves a zombie.
struct KnockBackInfo
{
    ENGINE_RECORD(KnockBackInfo)

    /// Which zombies it shoves: those that the hit leaves alive, those that it kills, or both.
    enum class ApplyOn : int32_t
    {
        Surviving,
        Death,
        All,
        None,
    };
    ENUM_NAMES_IN_CLASS(ApplyOn, Surviving, Death, All, None)

    bool AppliesToSurvivors() const { return ApplyTo == ApplyOn::Surviving || ApplyTo == ApplyOn::All; }
    bool AppliesToDead() const { return ApplyTo == ApplyOn::Death || ApplyTo == ApplyOn::All; }

    ApplyOn ApplyTo = ApplyOn::None;
    engine::Vector3 Displacement{};    // metres, all the way
    float Duration = -1.0f;            // seconds; 0 or less: as long as the animation that goes with it
    bool CanPinToProp = false;         // the dead may stay stuck to what stands behind them
    bool CanPinToGround = false;       // the dead are nailed to the ground
    float PinMaxTravelDistance = 0.0f; // metres to what they may be stuck to
};
