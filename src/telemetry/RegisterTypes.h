#pragma once

/// Makes the components that tell how the game is played known to content.
void RegisterTelemetryTypes();
