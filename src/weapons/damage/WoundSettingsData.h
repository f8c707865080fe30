#pragma once

#include "engine/types/Type.h"

#include <string>

/// A group of wounds that a weapon may open on a zombie.
struct WoundSettingsData
{
    ENGINE_RECORD(WoundSettingsData)

    std::string m_woundGroupName;
    bool m_allowedForNonlethalDamage = false;
};
