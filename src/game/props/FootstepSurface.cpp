/*
 * Describes the chosen surface to the engine's types under its field name.
 */
#include "game/props/FootstepSurface.h"

#include "engine/types/TypeBuilder.h"

void FootstepSurface::Describe(engine::TypeBuilder<FootstepSurface>& type)
{
    type.Field("m_footStepSurface", &FootstepSurface::m_footStepSurface);
}
