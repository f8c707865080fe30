#pragma once

/// Makes the zombies known to content.
void RegisterZombieTypes();
