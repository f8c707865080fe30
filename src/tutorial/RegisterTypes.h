#pragma once

/// Makes the tutorial's components known to content.
void RegisterTutorialTypes();
