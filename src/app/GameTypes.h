#pragma once

/// Makes the game's components, data assets and records known to content. The game and the packer both begin with it.
void RegisterGameTypes();
