#pragma once

/// Makes the components of live events known to content.
void RegisterLiveOpsTypes();
