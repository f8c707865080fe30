#pragma once

#include "weapons/WeaponComponentData.h"

#include <string>

struct AudioData : WeaponComponentData
{
    ENGINE_RECORD(AudioData, WeaponComponentData)

    const engine::Type& GetComponentType() const override;

    std::string m_audioIDOverride; // whose sounds it has; empty: those of its own name
    bool m_loopShotAudio = false;  // of automatic weapons: one sound for the whole pull
};
