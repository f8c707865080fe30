#pragma once

#include "base/Enum.h"
#include "weapons/WeaponComponentData.h"

/// How many rounds a weapon carries, loads and finds.
struct AmmoData : WeaponComponentData
{
    ENGINE_RECORD(AmmoData, WeaponComponentData)

    /// How the weapon spends and reloads its rounds.
    enum class AmmoType : int32_t
    {
        Discrete,
        Continuous,
        Discrete_Interuptable_Reload,
    };
    ENUM_NAMES_IN_CLASS(AmmoType, Discrete, Continuous, Discrete_Interuptable_Reload)

    const engine::Type& GetComponentType() const override;

    AmmoType m_Type = AmmoType::Discrete;
    int m_ammoPerClip = 10; // −1: all that the weapon can hold
    int m_maxAmmo = 10;     // clip and reserve
    int m_startingAmmo = 2;
    int m_ammoUsagePerShot = 1;
    int m_crateAmountSmall = 5; // rounds in a crate
    int m_crateAmountMedium = 10;
    int m_crateAmountLarge = 20;
};
