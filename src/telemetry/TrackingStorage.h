#pragma once

#include "core/storage/KeyValueStorage.h"

#include <string_view>

/// What the statistics count over the whole life of a save. Their names stand in every save.
class TrackingStorage
{
public:
    // Runs
    static constexpr std::string_view LevelStartsKey = "a:ls";
    static constexpr std::string_view LevelEndsKey = "a:le";
    static constexpr std::string_view LevelEndsStoryKey = "a:les";
    static constexpr std::string_view LevelEndsDailyKey = "a:led";
    static constexpr std::string_view LevelEndsEventKey = "a:lee"; // without side stories
    static constexpr std::string_view LevelEndsEventSideStoryKey = "a:lss";
    // By chapter and stage from 1, and 1 for an elite run, else 0
    static constexpr std::string_view StoryLevelAttemptsKeyFormat = "a:sla_{0, 2:00}_{1, 2:00}_{2}";
    static constexpr std::string_view StoryLevelSuccessfulAttemptsKeyFormat = "a:slsa_{0, 2:00}_{1, 2:00}_{2}";
    static constexpr std::string_view PlayedDailyModeKey = "a:pdm";
    static constexpr std::string_view PlayedEventModeKey = "a:pem";
    static constexpr std::string_view PlayedSideStoryModeKey = "a:pssm";
    static constexpr std::string_view LastGameMode = "a:lg"; // "Story", "Daily", "Event" or "SideStory"

    // Progress and money
    static constexpr std::string_view PreviousEndingUnlockedKey = "a:peu";
    static constexpr std::string_view DogsPreviouslyUnlocked = "a:dpu";
    static constexpr std::string_view PremiumCurrencyEarnedTotal = "a:pce";
    static constexpr std::string_view PremiumCurrencySpentTotal = "a:pcs";
    static constexpr std::string_view PurchaseCountKey = "a:pc";

    // Questions and offers, by name
    static constexpr std::string_view ImpressionKeyFormat = "a:{0}_Impressions";
    static constexpr std::string_view ConversionKeyFormat = "a:{0}_Conversions";

    // Who plays, and since when
    static constexpr std::string_view OrbaltIDKey = "a:pci"; // 64 bits
    static constexpr std::string_view GamerProfileIDKey = "a:gpi";
    static constexpr std::string_view CohortKey = "a:c"; // the day on which the player began
    static constexpr std::string_view SessionsKey = "a:s";
    static constexpr std::string_view ActiveDaysKey = "a:ad";
    static constexpr std::string_view LastActiveDaysSinceEpoch = "a:ld";
    static constexpr std::string_view TotalPlayTimeKey = "a:tpt";

    template <typename T>
    static T GetValue(std::string_view key, T defaultValue)
    {
        return Brenzo::Core::Storage::KeyValueStorage::TryGetValue<T>(key).value_or(defaultValue);
    }
    static void SetValue(std::string_view key, Brenzo::Core::Storage::Value value)
    {
        Brenzo::Core::Storage::KeyValueStorage::SetValue(key, std::move(value));
    }
    /// What is missing counts from 0, and nothing falls below it.
    static void IncrementInt(std::string_view key, int32_t increment);
    static void Flush() { Brenzo::Core::Storage::KeyValueStorage::Flush(); }
};
