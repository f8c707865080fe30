#pragma once

#include "base/Enum.h"
#include "engine/maths/Vector.h"
#include "engine/types/Type.h"

#include <cstdint>
#include <vector>

namespace engine
{
class Transform;
}

/// Where menus place the model of a weapon that a skin makes larger or smaller.
struct WeaponUIOffsets
{
    ENGINE_RECORD(WeaponUIOffsets)

    enum class Screen : int32_t
    {
        Armory,
        Share,
    };
    ENUM_NAMES_IN_CLASS(Screen, Armory, Share)

    struct WeaponUIOffset
    {
        ENGINE_RECORD(WeaponUIOffset)

        Screen Location = Screen::Armory;
        engine::Vector3 OffSet{0.0f, 0.0f, 0.0f};
    };

    /// Zero where none is given.
    engine::Vector3 GetOffset(Screen location) const;
    void ApplyOffset(engine::Transform& transform, Screen location) const;

    std::vector<WeaponUIOffset> m_offsets;
};
