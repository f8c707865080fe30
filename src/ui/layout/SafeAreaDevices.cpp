/*
 * Registers the field with the override ratio in the type description.
 */
#include "ui/layout/SafeAreaDevices.h"

#include "engine/types/TypeBuilder.h"

void AspectRatioOverride::Describe(engine::TypeBuilder<AspectRatioOverride>& type)
{
    type.Field("m_overrideRatio", &AspectRatioOverride::m_overrideRatio);
}
