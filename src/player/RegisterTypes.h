#pragma once

/// Makes the player's components known to content.
void RegisterPlayerTypes();
