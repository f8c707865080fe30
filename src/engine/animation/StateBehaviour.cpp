/*
 * Describes the root type of state behaviours and adds nothing to its builder.
 */
#include "engine/animation/StateBehaviour.h"

#include "engine/types/TypeBuilder.h"

namespace engine
{

void StateBehaviour::Describe(TypeBuilder<StateBehaviour>&) {}

} // namespace engine
