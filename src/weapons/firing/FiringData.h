#pragma once

#include "base/Enum.h"
#include "weapons/WeaponComponentData.h"

#include <cstdint>

/// One shot for each pull of the trigger.
struct SingleShotData : WeaponComponentData
{
    ENGINE_RECORD(SingleShotData, WeaponComponentData)

    const engine::Type& GetComponentType() const override;
};

/// Some quick shots for each pull.
struct BurstData : WeaponComponentData
{
    ENGINE_RECORD(BurstData, WeaponComponentData)

    const engine::Type& GetComponentType() const override;
    bool CanVaryShots() const { return m_minBurstShots != -1 && m_minBurstShots < m_burstShots; }

    float m_burstCooldown = 0.1f; // seconds between the shots of a burst
    int m_burstShots = 3;
    int m_minBurstShots = -1; // after so many the trigger may be released; −1: after all
    bool m_useSingleAnimation = false;
};

/// The weapon has to charge before it fires.
struct DelayShotData : WeaponComponentData
{
    ENGINE_RECORD(DelayShotData, WeaponComponentData)

    const engine::Type& GetComponentType() const override;

    float m_delayDuration = -1.0f; // seconds
};

/// Even the shortest pull spends so much of a tank.
struct IntervalTiggerData : WeaponComponentData
{
    ENGINE_RECORD(IntervalTiggerData, WeaponComponentData)

    enum class IntervalType : int32_t
    {
        MinimalAmountFired,        // a pull spends one interval at least
        ExtendAfterTriggerRelease, // goes on for one interval
        NextModulusAfterRelease,   // goes on to the next multiple of the interval
    };
    ENUM_NAMES_IN_CLASS(IntervalType, MinimalAmountFired, ExtendAfterTriggerRelease, NextModulusAfterRelease)

    const engine::Type& GetComponentType() const override;

    float m_attackTimeInterval = 1.0f; // of ammunition
    IntervalType m_intervalType = IntervalType::MinimalAmountFired;
};

/// How long a weapon can fire before it has to cool. It is too hot at 1.
struct OverheatingData : WeaponComponentData
{
    ENGINE_RECORD(OverheatingData, WeaponComponentData)

    const engine::Type& GetComponentType() const override;

    float m_heatWarmup = 0.0f;        // a second
    float m_heatCooldownRate = 0.25f; // a second
};

/// How long the barrels take to come up to speed, and to stop.
struct WindUpData : WeaponComponentData
{
    ENGINE_RECORD(WindUpData, WeaponComponentData)

    const engine::Type& GetComponentType() const override;

    float m_windUpTime = -1.0f;   // seconds; content has to set both
    float m_windDownTime = -1.0f; // seconds
};
