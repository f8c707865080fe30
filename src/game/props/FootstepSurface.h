/*
 * Holds one choice of surface for its object, FSCement unless another is set, and hands it out as
 * a value or as text. The text comes from the enumerator's name, so renaming one changes the ID
 * that sounds are chosen by.
 */
#pragma once

#include "base/Enum.h"
#include "engine/objects/Component.h"

#include <string>

/// What the ground sounds like under a foot.
class FootstepSurface final : public engine::Component
{
    ENGINE_TYPE(FootstepSurface, engine::Component)

public:
    enum class SurfaceType
    {
        FSCement,
        FSDirt,
        FSGrass,
        FSGravel,
        FSLeaves,
        FSMetal,
        FSMud,
        FSWood,
        FSWater,
    };
    ENUM_NAMES_IN_CLASS(SurfaceType, FSCement, FSDirt, FSGrass, FSGravel, FSLeaves, FSMetal, FSMud, FSWood, FSWater)

    SurfaceType Surface() const { return m_footStepSurface; }
    void SetSurface(SurfaceType surface) { m_footStepSurface = surface; }
    /// The name by which sounds are chosen: "FSGrass".
    std::string SurfaceID() const { return base::EnumToText(m_footStepSurface); }

private:
    SurfaceType m_footStepSurface = SurfaceType::FSCement;
};
