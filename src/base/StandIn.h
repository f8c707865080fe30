#pragma once

/// Marks what keeps the place of something that is not built yet, so that it can be found.
#define STAND_IN
