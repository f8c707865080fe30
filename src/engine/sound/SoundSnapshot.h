#pragma once

#include "engine/types/Type.h"

#include <string>

namespace engine
{

/// A mix of the mixer that content names: of one of its families, to which the game moves over some seconds.
struct SoundSnapshot
{
    ENGINE_RECORD(SoundSnapshot)

    std::string m_family;
    std::string m_name; // empty: none

    bool Given() const { return !m_name.empty(); }
    void MoveTo(float seconds) const;
    bool operator==(const SoundSnapshot&) const = default;
};

} // namespace engine
