#pragma once

#include "engine/types/Type.h"

#include <string>

/// A sound that content chooses.
struct SoundDefinition
{
    ENGINE_RECORD(SoundDefinition)

    std::string m_eventName; // empty: silence
};
