#pragma once

/// Makes what the profile has in a level known to content.
void RegisterProfileTypes();
