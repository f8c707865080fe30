#pragma once

#include "engine/objects/Ref.h"

#include <span>

class ArmoryGroupUI;

/// How the groups of a list share its rows: small ones stand side by side, and cards grow until no row ends half empty.
namespace ArmoryShelves
{

/// Places the groups from the top down, in a list of this width, and answers how high it becomes.
float Arrange(std::span<const engine::Ref<ArmoryGroupUI>> groups, float width);

} // namespace ArmoryShelves
