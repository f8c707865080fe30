#pragma once

#include "companions/behaviour/HumanCompanionBehaviour.h"

#include <vector>

/// Those of a squad who carry weapons.
namespace SquadSoldiers
{

std::vector<HumanCompanionBehaviour*> Among(const std::vector<engine::Ref<CompanionBehaviour>>& members);
/// The player's call to fire together.
void GiveFireCommand();
/// For all of the squad, also those who joined meanwhile.
void CeaseFire();

} // namespace SquadSoldiers
