/*
 * Lists the splash radius for the type system and names SplashComponent as the one that applies
 * it.
 */
#include "weapons/targeting/SplashData.h"

#include "engine/types/TypeBuilder.h"
#include "weapons/targeting/SplashComponent.h"

using engine::TypeBuilder;

void SplashData::Describe(TypeBuilder<SplashData>& type)
{
    type.Field("m_splashDamageRadius", &SplashData::m_splashDamageRadius);
}

const engine::Type& SplashData::GetComponentType() const
{
    return SplashComponent::StaticType();
}
