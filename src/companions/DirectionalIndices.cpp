/*
 * Gives the type system a name for each of the two lists of numbers.
 */
#include "companions/DirectionalIndices.h"

#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void DirectionalIndices::Describe(TypeBuilder<DirectionalIndices>& type)
{
    type.Field("m_left", &DirectionalIndices::m_left).Field("m_right", &DirectionalIndices::m_right);
}
