#pragma once

#include "base/Enum.h"
#include "weapons/WeaponComponentData.h"

/// Aiming in any direction, as with a mounted gun.
struct FreeAimData : WeaponComponentData
{
    ENGINE_RECORD(FreeAimData, WeaponComponentData)

    enum class AngleOverride : int32_t
    {
        None,
        FollowDirection,
        ClampToDirection,
    };
    ENUM_NAMES_IN_CLASS(AngleOverride, None, FollowDirection, ClampToDirection)

    enum class AimingType : int32_t
    {
        Default,
        PadSnap,
        PadIncremental,
    };
    ENUM_NAMES_IN_CLASS(AimingType, Default, PadSnap, PadIncremental)

    const engine::Type& GetComponentType() const override;

    float m_mountedTurnRate = 20.0f;
    float m_mountedFiringTurnRate = 20.0f;
    AngleOverride m_angleOverrideType = AngleOverride::None;
    float m_mountedFiringDuration = 0.0f; // seconds; 0: as long as the mode lasts, −1: without end
    bool m_disableMovement = true;
    float m_aimAngle = -1.0f; // degrees of the cone; −1: the mode's own
    AimingType m_aimingTypeOverride = AimingType::Default;
};
