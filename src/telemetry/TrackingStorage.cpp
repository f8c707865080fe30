/*
 * Adds in 64 bits and then clamps, so counters stop at the int32 maximum instead of overflowing; 3
 * minus 5 stores 0.
 */
#include "telemetry/TrackingStorage.h"

#include <algorithm>
#include <limits>

void TrackingStorage::IncrementInt(std::string_view key, int32_t increment)
{
    const int64_t sum = int64_t{GetValue(key, 0)} + increment;
    SetValue(key, static_cast<int32_t>(std::clamp<int64_t>(sum, 0, std::numeric_limits<int32_t>::max())));
}
