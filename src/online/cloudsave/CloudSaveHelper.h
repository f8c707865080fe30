#pragma once

#include "core/json/JsonValue.h"
#include "online/cloudsave/ConflictedCloudSave.h"

#include <optional>
#include <string_view>

/// Turns the profile into a cloud save and back: a flat dictionary of what is worth keeping across devices.
namespace CloudSaveHelper
{

inline constexpr std::string_view CloudSaveLogConfig = "CloudSave";

Brenzo::Core::JsonMap GeneratePrivateCloudSave();
/// For all to read.
Brenzo::Core::JsonMap GeneratePublicCloudSave();

// What the backend's services send next

/// The player may have given up another save for this one.
void UpdateLocalPrivateUserStateData(const std::optional<Brenzo::Core::JsonMap>& givenUp = std::nullopt);
void ClearPrivateUserStateData();
void UpdateLocalPublicUserStateData();
void DebugClearLocalPublicUserStateData();

/// Whether the save was made by somebody who had the last one, or the player has given that up for it. None where its
/// list does not reach back so far.
std::optional<bool> Follows(const Brenzo::Core::JsonMap& save, const Brenzo::Core::JsonMap& last);
/// Whether it may take the last one's place without a question.
bool MayReplace(const Brenzo::Core::JsonMap& save, const Brenzo::Core::JsonMap& last);
/// Decides where nobody knows what it follows: whether the one save was made after the other, and lacks nothing of what
/// only ever grows: runs, kills, metres, stages, stars, levels, skins.
bool IsLater(const Brenzo::Core::JsonMap& save, const Brenzo::Core::JsonMap& other);
/// Whether the player has come further, earned or spent something. Days, events and counters also change by themselves.
bool HasProfileGoneOnSince(const Brenzo::Core::JsonMap& save);

/// Levels of weapons and companions fall only where the player has chosen this save in a conflict; nearly all else is
/// replaced. An empty save is one like any other.
void UpdateProfileFromCloudSave(const Brenzo::Core::JsonMap& data, bool resolvingConflict);

/// None for a save without entries.
std::optional<ConflictedCloudSave> GenerateConflictInfo(CloudSaveDataSource location, int64_t orbaltId,
                                                        const std::optional<Brenzo::Core::JsonMap>& cloudSave);
ConflictedCloudSave GenerateClientConflictInfo();

/// A local time that every device reads in its own.
int64_t SaveTimeToNumber(base::DateTime localTime);
base::DateTime SaveTimeFromNumber(int64_t number);

} // namespace CloudSaveHelper
