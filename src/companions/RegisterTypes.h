#pragma once

/// Makes the companions known to content.
void RegisterCompanionTypes();

/// What their squads can do; called by the function above.
void RegisterSquadAbilityTypes();
