#pragma once

#include "base/Enum.h"

#include <cstdint>

/// What levels ask for in place of a certain zombie. A ProxyZombiesResource says who comes.
enum class ZombieProxy : int32_t
{
    Trivial,
    Easy,
    Medium,
    Hard,
    Armoured,
    TrivialRunning,
    EasyRunning,
    MediumRunning,
    HardRunning,
    ArmouredRunning,
    TrivialStill,
    EasyStill,
    MediumStill,
    HardStill,
    ArmouredStill,
    Undefined,
};
ENUM_NAMES(ZombieProxy, Trivial, Easy, Medium, Hard, Armoured, TrivialRunning, EasyRunning, MediumRunning, HardRunning,
           ArmouredRunning, TrivialStill, EasyStill, MediumStill, HardStill, ArmouredStill, Undefined)
