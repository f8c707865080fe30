#pragma once

#include "core/storage/KeyValueStorage.h"

#include <string>
#include <string_view>

/// What the statistics count over the whole life of a save. Their names stand in every save.
class TrackingStorage
{
public:
    static constexpr std::string_view PurchaseCountKey = "a:pc";
    static constexpr std::string_view LevelEndsKey = "a:le";
    static constexpr std::string_view SessionsKey = "a:s";
    static constexpr std::string_view ActiveDaysKey = "a:ad";
    static constexpr std::string_view CohortKey = "a:c"; // the day on which the player began

    template <typename T>
    static T GetValue(std::string_view key, T defaultValue)
    {
        return Brenzo::Core::Storage::KeyValueStorage::TryGetValue<T>(key).value_or(defaultValue);
    }
    static void SetValue(std::string_view key, Brenzo::Core::Storage::Value value)
    {
        Brenzo::Core::Storage::KeyValueStorage::SetValue(key, std::move(value));
    }
};
