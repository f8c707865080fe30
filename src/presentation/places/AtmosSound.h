/*
 * Numbers the sounds of places and gives them text names. The numbers serve as indexes into the
 * event table of AtmosSoundManager, so a kind that is added or moved here must be added or moved
 * there too.
 */
#pragma once

#include "base/Enum.h"

#include <cstdint>

/// What can be heard at places of a level, near or far.
enum class AtmosSound : int32_t
{
    BirdsFlyingAway,
    BuildingAlarmLoop,
    BuildingAlarmMilitary,
    CarAlarmLoop,
    CarRadio,
    DistantChurchbell,
    DistantFight,
    DistantSiren,
    CarHornHeld,
    ElectricalHum,
    FireBurning,
    Stream,
    WindMill,
    OilPumpJack,
    FireCrackling,
    DistantSingleEnginePlane,
    DistantHelicopter,
    PoliceRadio,
    HercFlyover,
    JeepEscape,
    CowMoo,
    Flare,
    LightFlick,
    LightRainOnMetal,
    HeavyRainOnMetal,
    BarnDoorOpens,
    JeepFiring,
    // Not a sound but the number of kinds, 27 as BirdsFlyingAway is 0. It must stay last, as it
    // sizes the event table and the list of configs.
    Max,
};
ENUM_NAMES(AtmosSound, BirdsFlyingAway, BuildingAlarmLoop, BuildingAlarmMilitary, CarAlarmLoop, CarRadio,
           DistantChurchbell, DistantFight, DistantSiren, CarHornHeld, ElectricalHum, FireBurning, Stream, WindMill,
           OilPumpJack, FireCrackling, DistantSingleEnginePlane, DistantHelicopter, PoliceRadio, HercFlyover,
           JeepEscape, CowMoo, Flare, LightFlick, LightRainOnMetal, HeavyRainOnMetal, BarnDoorOpens, JeepFiring, Max)
