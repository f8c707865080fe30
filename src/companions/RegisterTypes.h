#pragma once

/// Makes the companions known to content.
void RegisterCompanionTypes();
