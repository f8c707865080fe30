// The answers of those that read a table of their own.

#include "base/Parse.h"
#include "content/GameBalancingManager.h"
#include "content/dailymode/DailyModeDefinitions.h"
#include "engine/log/Log.h"
#include "game/GameContext.h"
#include "online/RemoteConsentPopupOverride.h"
#include "online/RemoteDailyCarnageOverride.h"
#include "online/RemoteDailyResultsBonusOverride.h"
#include "online/RemoteDailyRotationOverride.h"
#include "online/RemoteSpotlightOverride.h"
#include "online/RemoteStaticBackgroundController.h"

using engine::Log;

namespace
{

// Lets the backend keep the key and still ask for no rotation.
constexpr std::string_view NoRotation = "-1";

/// Nothing for an entry that is missing or says so.
std::unique_ptr<DailyModeRotationDefinition> ReadRotation(const RemoteKeyValueConfig::Table& keyValues,
                                                          std::string_view key)
{
    const std::string* order = keyValues.Find(key);
    if (!order || *order == NoRotation)
        return nullptr;
    auto rotation = std::make_unique<DailyModeRotationDefinition>();
    rotation->Import(*order);
    return rotation;
}

} // namespace

std::string RemoteConsentPopupOverride::Read(std::string_view key, std::string_view defaultValue) const
{
    // Asking IsPopulated() first puts a line in the log when there is no table; a key missing from
    // a loaded table gets the default silently.
    return IsPopulated("ConsentPopup override") ? GetValue(key).value_or(std::string(defaultValue))
                                                : std::string(defaultValue);
}

int RemoteConsentPopupOverride::ReadNumber(std::string_view key, int defaultValue) const
{
    // Starts at the default, because a missing entry is read as empty text, fails to parse and has
    // to leave the number as it was.
    int number = defaultValue;
    base::TryParse(Read(key, ""), number);
    return number;
}

const DailyModeDefinition* RemoteDailyCarnageOverride::GetOverride(base::DateTime date) const
{
    // Keys are days written as year, month and day with leading zeros, so an entry holds for the
    // whole day whatever the time in the date.
    const auto entry =
        IsPopulated("Daily Carnage override") ? GetValue(date.ToString("yyyy-MM-dd")) : std::optional<std::string>();
    if (!entry)
        return nullptr;
    int index = 0;
    // Only the leading digits count, so a remark may follow the index: "12 snow" gives 12. Text of
    // digits alone is taken whole, as the search then returns npos. "-3" leaves nothing to parse
    // and ends in the error below.
    if (!base::TryParse(std::string_view(*entry).substr(0, entry->find_first_not_of("0123456789")), index))
    {
        Log::Error("Could not parse index for Daily Carnage override. Did the value begin with an integer?");
        return nullptr;
    }
    const DailyModeDefinition* day = GameContext::Instance()->BalancingManager->DailyModeDefinitions()->GetDay(index);
    if (!day)
        Log::Error("An override for Daily Carnage was found, but could not find a daily mode definition with matching "
                   "index " +
                   std::to_string(index));
    return day;
}

float RemoteDailyResultsBonusOverride::GetBonusPercentageOverride() const
{
    const auto entry =
        IsPopulated("Daily Results bonus override") ? GetValue(BonusPercentageKey) : std::optional<std::string>();
    // None is negative so that a bonus of 0 from the backend stays distinct from no bonus at all.
    // A missing entry returns it silently, an unreadable one with a warning.
    float bonus = None;
    if (entry && !base::TryParse(*entry, bonus))
        Log::Warning("Was unable to return a Daily Results bonus percentage override from server.");
    return bonus;
}

void RemoteDailyRotationOverride::UpdateLocalRotationDefinition(const Table& keyValues)
{
    // Either one may be null, and both nulls are passed on. The rotations belong to this function
    // and are gone when it returns, so the pointers handed over hold only for the length of the
    // call.
    const auto everybody = ReadRotation(keyValues, ORDER_KEY);
    const auto newUsers = ReadRotation(keyValues, NEW_USER_ORDER_KEY);
    GameContext::Instance()->BalancingManager->DailyModeDefinitions()->ForceUpdateRotationDefinitions(everybody.get(),
                                                                                                      newUsers.get());
}

std::optional<SpotlightModes> RemoteSpotlightOverride::TryGetModeOverride() const
{
    if (!IsPopulated("Spotlight override"))
        return std::nullopt;
    const auto entry = GetValue(ModeOverrideKey);
    if (!entry)
        Log::Warning("Spotlight Override does not contain an entry for ModeOverrideKey");
    // A missing entry becomes empty text, which matches no mode. It therefore ends as no override,
    // just like a misspelled name.
    const SpotlightModes mode = GetModeFromString(entry.value_or(""));
    return mode != SpotlightModes::None ? std::optional(mode) : std::nullopt;
}

// The comparison is exact, including case. The backend writes "SideStory" in the singular for
// SideStories, and whatever is unknown becomes None.
SpotlightModes RemoteSpotlightOverride::GetModeFromString(std::string_view name)
{
    if (name == "Story")
        return SpotlightModes::Story;
    if (name == "Daily")
        return SpotlightModes::Daily;
    if (name == "SideStory")
        return SpotlightModes::SideStories;
    return name == "Event" ? SpotlightModes::Event : SpotlightModes::None;
}

// Not the inverse of GetModeFromString(): that one reads values, while this one builds keys. The
// views point at literals, so they stay valid after the return.
std::string_view RemoteSpotlightOverride::GetStringFromMode(SpotlightModes mode)
{
    switch (mode)
    {
    case SpotlightModes::Story:
        return "StoryOverride";
    case SpotlightModes::Daily:
        return "DailyOverride";
    case SpotlightModes::Event:
        return "EventOverride";
    case SpotlightModes::SideStories:
        return "SideStoryOverride";
    default:
        return {};
    }
}

std::optional<int> RemoteSpotlightOverride::CheckForOnlineOverride(SpotlightModes mode) const
{
    int weight = 0;
    // No IsPopulated() here, so asking before anything is loaded gives no override and no log
    // line. "15" yields 15, while "0", text and a missing entry all yield none; a negative weight
    // would be passed on.
    const bool isNumber = base::TryParse(GetValue(GetStringFromMode(mode)).value_or(""), weight);
    return isNumber && weight != 0 ? std::optional(weight) : std::nullopt;
}

std::optional<std::string> RemoteSpotlightOverride::TryGetAssetOverride() const
{
    if (!IsPopulated("Spotlight override"))
        return std::nullopt;
    const auto asset = GetValue(AssetOverrideKey);
    if (!asset)
        Log::Warning("Spotlight Override does not contain an entry for AssetOverrideKey");
    // The text "None" is how the backend says that there is no asset, and it counts like a missing
    // entry but without the warning.
    return asset && *asset != "None" ? asset : std::nullopt;
}

void RemoteStaticBackgroundController::SetStaticBackgroundEnabled(bool& systemEnabled) const
{
    // With no table the caller's flag keeps its value, so a start without a network does not
    // change the menus.
    if (!IsPopulated("Static Background Enabled override"))
        return;
    const auto entry = GetValue(StaticBackgroundEnabledKey);
    if (entry && entry->empty())
        return;
    // Cleared before parsing, so that a missing or unreadable entry ends as false. Only a value
    // that parses as true sets the flag again.
    systemEnabled = false;
    base::TryParse(entry.value_or(""), systemEnabled);
}
