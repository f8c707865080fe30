/*
 * Describes the splash damage radius to the type builder, as its single field.
 */
#include "weapons/SplashData.h"

#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void SplashData::Describe(TypeBuilder<SplashData>& type)
{
    type.Field("m_splashDamageRadius", &SplashData::m_splashDamageRadius);
}
