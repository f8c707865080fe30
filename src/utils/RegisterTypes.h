#pragma once

/// Makes the utilities' components known to content.
void RegisterUtilsTypes();
