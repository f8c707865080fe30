#pragma once

#include "base/DateTime.h"
#include "base/Enum.h"

#include <cstdint>

enum class CloudSaveDataSource : int32_t
{
    Client, // this device
    Orbalt, // the backend
    Cloud,  // what the platform keeps
};
ENUM_NAMES(CloudSaveDataSource, Client, Orbalt, Cloud)

/// What the player is told of one side of a conflict.
struct ConflictedCloudSave
{
    CloudSaveDataSource Location = CloudSaveDataSource::Client;
    int32_t NumRuns = 0;
    int32_t PremCurrency = 0;
    base::DateTime SaveTime; // local time
    int64_t OrbaltID = -1;   // −1: none
};
