#pragma once

#include "weapons/WeaponComponentData.h"
#include "zombies/DamageInfo.h"

/// Harder hits from close by.
struct PointBlankDamageData : WeaponComponentData
{
    ENGINE_RECORD(PointBlankDamageData, WeaponComponentData)

    const engine::Type& GetComponentType() const override;

    float m_pointBlankRange = -1.0f; // metres ahead of the player
    float m_pointBlankDamageMultiplier = -1.0f;
};

/// Bullets that find the head.
struct CriticalHitData : WeaponComponentData
{
    ENGINE_RECORD(CriticalHitData, WeaponComponentData)

    const engine::Type& GetComponentType() const override;

    float m_critChance = 0.1f; // 0 to 1
    int m_critDamageMultiplier = 1000;
};

/// Asks for hits that grow surer on one target, in place of lucky ones. They are tuned on the weapon's model.
struct FocusingCriticalHitData : WeaponComponentData
{
    ENGINE_RECORD(FocusingCriticalHitData, WeaponComponentData)

    const engine::Type& GetComponentType() const override;
};

/// How far those fly who are hit.
struct KnockBackData : WeaponComponentData
{
    ENGINE_RECORD(KnockBackData, WeaponComponentData)

    const engine::Type& GetComponentType() const override;

    float m_knockbackAmount = 1.0f;    // metres
    float m_knockbackDuration = -1.0f; // seconds; −1: as long as the animation
    KnockBackInfo::ApplyOn m_applyTo = KnockBackInfo::ApplyOn::All;
    bool canPinToProp = false;
    float m_pinMaxTravelDistance = 20.0f; // metres
    bool m_canPinToGround = false;
};

/// Lightning that goes from one zombie to the next.
struct ChainedStrikeData : WeaponComponentData
{
    ENGINE_RECORD(ChainedStrikeData, WeaponComponentData)

    const engine::Type& GetComponentType() const override;

    // What each step of depth takes off, whatever the two fields of these names say.
    static constexpr float DamageFalloff = 0.7f;
    static constexpr float StunFalloff = 0.2f;

    int m_maxNumberOfJumps = 0;     // of one strike
    float m_maxJumpDistance = 0.0f; // metres
    float m_chainedDamageFalloff = 0.0f;
    float m_stunFalloff = 0.0f;
    float m_stunTime = 1.0f; // seconds, of the first who is struck
};

/// What fire does to those who survive it.
struct FlamethrowerConeData : WeaponComponentData
{
    ENGINE_RECORD(FlamethrowerConeData, WeaponComponentData)

    const engine::Type& GetComponentType() const override;

    float m_flameStunTime = 1.0f; // seconds
    float m_flameStunFalloff = 0.0f;
};

/// Kills from close by leave only pieces.
struct ProximityGibbingData : WeaponComponentData
{
    ENGINE_RECORD(ProximityGibbingData, WeaponComponentData)

    const engine::Type& GetComponentType() const override;

    float m_gibbingMaxRange = 1.0f; // metres ahead of the player; −1: any
};
