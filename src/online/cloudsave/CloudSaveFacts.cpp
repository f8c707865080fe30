/*
 * Pairs the names that facts have in the cloud save with their keys in the profile, and copies
 * single values between the two. The tables and the ForEach functions only hand out pairs of
 * names; a visitor decides whether a pair is written to a save or read from one, so both
 * directions share the same naming. The kind of a value is decided by its default in the profile,
 * both when writing and when reading. No state is kept here between calls.
 */
#include "online/cloudsave/CloudSaveFacts.h"

#include "content/weapons/WeaponDefinition.h"
#include "core/log/Log2.h"
#include "game/GameContext.h"
#include "liveops/EventTracks.h"
#include "online/cloudsave/CloudSaveHelper.h"
#include "online/cloudsave/CloudSaveKeys.h"
#include "online/orbalt/Helpers.h"
#include "profile/PlayerProfile.h"
#include "profile/skins/WeaponSkinsDefinition.h"
#include "tutorial/NUFManager.h"
#include "tutorial/tips/NUFContextualStepBase.h"
#include "utils/Constants.h"

#include <optional>

using Brenzo::Core::JsonMap;
using Brenzo::Core::JsonValue;
using Brenzo::Core::Storage::TypeCode;
using Brenzo::Core::Storage::Value;

namespace
{

// The short names are what existing saves contain. If one is renamed, SetValueFromCloud no longer
// finds the old entry and puts the default into the profile instead.
constexpr CloudSaveFacts::Fact DailyModeFacts[] = {
    {"dmppr", ProfileKeys::DailyModePrevProgress},
    {"dmp", ProfileKeys::DailyModeProgress},
    {"dmge", ProfileKeys::DailyModeGoalsEarned},
    {"dmga", ProfileKeys::DailyModeGoalsAwarded},
    {"dmcd", ProfileKeys::DailyModeEpochDay},
    {"dmf", ProfileKeys::DailyModeFirstDaySeen},
    {"dmfa", ProfileKeys::DailyModeFirstDayActive},
    {"dma", ProfileKeys::DailyModeNumAttempts},
    {"dmpi", ProfileKeys::DailyModePrizeWeaponPartIndex},
    {"dmk", ProfileKeys::DailyModeKillsHighScore},
    {"dmd", ProfileKeys::DailyModeDistanceHighScore},
    {"dmb", ProfileKeys::DailyModeBeaten},
    {"dmwm", ProfileKeys::DailyModeWeeklyMilestonesJSON},
    {"dmrl", ProfileKeys::DailyModeRetriesLeft},
    {"dmwfds", ProfileKeys::DailyModeWeeklyFirstDaySeen},
    {"dmpd", ProfileKeys::DailyModeEpochPrevDay},
    {"dmse", ProfileKeys::DailyModeScreenNotVisited},
};

constexpr CloudSaveFacts::Fact EventFacts[] = {
    {"eud", ProfileKeys::UserNameDefined},
    {"efp", ProfileKeys::EventFirstPlayedDateString},
    {"elp", ProfileKeys::EventLastPlayedDateString},
    {"esse", ProfileKeys::EventLastScoreSubmissionError},
    {"lsss", ProfileKeys::LastSideStory},
    {"ssic", ProfileKeys::UINextSideStoryCTA},
    {"ssupi", ProfileKeys::NextSideStoryUnlockPopUpIndex},
    {"wbrc", ProfileKeys::WBRewardsCollected},
    {"vexilrc", ProfileKeys::VEXILRewardsCollected},
    {"lrc", ProfileKeys::LegacyRewardsCollected},
};

constexpr CloudSaveFacts::Fact StatisticsFacts[] = {
    {"sdr", ProfileKeys::StatDistanceRun},
    {"scp", ProfileKeys::StatCratesPickedUp},
    {"skg", ProfileKeys::StatKillsByGrenade},
    {"szk", ProfileKeys::StatZombiesKilled},
};

constexpr ProfileKeys::IndexedKey EventClaimedMessageGuids("ecg{0,2:00}");

void LogCloudSaveError(const std::string& text)
{
    Log2::Log(LogLevel::Error, CloudSaveHelper::CloudSaveLogConfig, text);
}

void LogUnhandled(TypeCode type, std::string_view profileKey)
{
    LogCloudSaveError(
        base::Format("Unhandled Value type: {0}, for profile key: {1}", static_cast<int32_t>(type), profileKey));
}

/// None for kinds that no cloud save holds.
std::optional<JsonValue> ToJson(const Value& value, TypeCode type)
{
    // Small integers widen to 32 bits. ReadAs has to accept the same kinds as this switch, or a
    // fact could be sent but not read back.
    switch (type)
    {
    case TypeCode::Boolean:
        return value.ToBoolean();
    case TypeCode::Int16:
    case TypeCode::Int32:
        return value.ToInt32();
    case TypeCode::UInt16:
    case TypeCode::UInt32:
        return value.ToUInt32();
    case TypeCode::Int64:
        return value.ToInt64();
    case TypeCode::UInt64:
        return value.ToUInt64();
    case TypeCode::Single:
        return value.ToSingle();
    case TypeCode::Double:
        return value.ToDouble();
    case TypeCode::String:
        return value.ToString();
    default:
        return std::nullopt;
    }
}

// Has no failure result: when no number is found, the default is converted to T. So a numeric fact
// never reaches the error message in SetValueFromCloud.
template <typename T>
Value ReadNumberOr(const JsonMap& data, std::string_view key, const Value& defaultValue)
{
    const auto number = Brenzo::Orbalt::Helpers::TryGetNumericValue<T>(data, key);
    return number ? *number : static_cast<T>(defaultValue);
}

/// None when it is of another kind.
template <typename T>
std::optional<Value> ReadExactly(const JsonMap& data, std::string_view key, const Value& defaultValue)
{
    // A missing entry and one of the wrong kind differ here: the first gives the default, the
    // second gives none, which the caller logs.
    const JsonValue* value = data.Find(key);
    if (!value)
        return defaultValue;
    const T* content = value->As<T>();
    return content ? std::optional<Value>(*content) : std::nullopt;
}

// Chooses by the kind of the default and not by what the save holds, since JSON does not tell a
// 16-bit number from a 32-bit one. It is the counterpart of ToJson.
std::optional<Value> ReadAs(const JsonMap& data, std::string_view key, const Value& defaultValue)
{
    switch (defaultValue.GetTypeCode())
    {
    case TypeCode::Boolean:
        return ReadExactly<bool>(data, key, defaultValue);
    case TypeCode::String:
        return ReadExactly<std::string>(data, key, defaultValue);
    case TypeCode::Int16:
    case TypeCode::Int32:
        return ReadNumberOr<int32_t>(data, key, defaultValue);
    case TypeCode::UInt16:
    case TypeCode::UInt32:
        return ReadNumberOr<uint32_t>(data, key, defaultValue);
    case TypeCode::Int64:
        return ReadNumberOr<int64_t>(data, key, defaultValue);
    case TypeCode::UInt64:
        return ReadNumberOr<uint64_t>(data, key, defaultValue);
    case TypeCode::Single:
        return ReadNumberOr<float>(data, key, defaultValue);
    case TypeCode::Double:
        return ReadNumberOr<double>(data, key, defaultValue);
    default:
        return std::nullopt;
    }
}

} // namespace

// These spans only view the constant tables above and own nothing. A line added to a table is
// picked up by whoever walks the span.
const std::span<const CloudSaveFacts::Fact> CloudSaveFacts::DailyMode = DailyModeFacts;
const std::span<const CloudSaveFacts::Fact> CloudSaveFacts::Events = EventFacts;
const std::span<const CloudSaveFacts::Fact> CloudSaveFacts::Statistics = StatisticsFacts;

// Gives one pair for each chapter and two for each of its stages. With ten stages to a chapter,
// that would be 21 visits per chapter. The number of chapters comes from the profile, so the same
// profile should be used for the names and for the values.
void CloudSaveFacts::ForEachOfStory(const PlayerProfile& profile, const Visitor& visit)
{
    for (size_t chapter = 0; chapter < profile.ChapterProgress().size(); ++chapter)
    {
        visit(CloudSaveKeys::StageCompletedFormat(chapter), ProfileKeys::HighestStageCompleted(chapter));
        for (int stage = 0; stage < ChapterProgress::MaxStagesPerChapter; ++stage)
        {
            visit(CloudSaveKeys::StageChallengesFormat(chapter, stage),
                  ProfileKeys::ChapterStageChallenges(chapter, stage));
            visit(CloudSaveKeys::StageEliteChallengesFormat(chapter, stage),
                  ProfileKeys::ChapterStageEliteChallenges(chapter, stage));
        }
    }
}

// The tracks share the short names, and the postfix of the track keeps their entries apart in the
// save. The profile key is made from the same track, so both halves of a pair belong together.
void CloudSaveFacts::ForEachOfTrack(EventTrackType track, Direction direction, const Visitor& visit)
{
    using namespace ExtensionMethods;
    constexpr std::pair<std::string_view, EventTrackKey> facts[] = {
        {"ecl", EventCurrentLevelIndexKey},
        {"emc", EventMilestoneCratesOpenedKey},
        {"ejp", EventJourneyPointsKey},
        {"ejk", EventJourneyKillsKey},
        {"etjp", EventTotalPointsKey},
        {"etjpp", EventLastPointsProcessedForRewardsKey},
        {"ebj", EventBestJourneyPointsKey},
        {"ebjpp", EventLastBestPointsProcessedForRewardsKey},
        {"eci", EventCurrentIDKey},
        {"elr", EventLastRunResultKey},
        {"epc", EventHasPlayedCurrentKey},
        {"edc", EventDifficultyTierKey},
        {"ess", EventSquadSavesThisJourneyKey},
        {"eerc", EventDifficultyRewardsCollected},
        {"elgs", EventLastGoodSubmittedIDKey},
    };
    // Only the "epc" entry depends on the direction. It is sent, but not visited on the way back,
    // so the profile keeps its own value when a save is read.
    for (const auto& [cloudKey, profileKey] : facts)
        if (direction == Direction::ToCloud || profileKey.Value() != EventHasPlayedCurrentKey.Value())
            visit(std::string(cloudKey) + EventTrackCloudKeyPostfix(track), profileKey(track));
}

// Visits a fixed number of slots whether or not they are filled; the visitor has to cope with
// defaults.
void CloudSaveFacts::ForEachClaimedReward(const Visitor& visit)
{
    for (int index = 0; index < Constants::NumClaimedRewardsToStore; ++index)
        visit(EventClaimedMessageGuids(index), ProfileKeys::EventClaimedRewardMessageGUIDs(index));
}

void CloudSaveFacts::ForEachOfSkins(const WeaponDefinition& weapon, const Visitor& visit)
{
    const int index = weapon.m_weaponIndex;
    // The list of owned skins is visited even for a weapon without a skins definition; only the
    // progress of single skins needs one.
    visit(CloudSaveKeys::WeaponSkinsOwnedFormat(index), ProfileKeys::WeaponSkins(index));
    if (weapon.m_skinsDefinition)
        for (const WeaponSkinData& skin : weapon.m_skinsDefinition->m_skins)
            visit(CloudSaveKeys::WeaponSkinUnlockProgressFormat(index, skin.m_id),
                  ProfileKeys::WeaponSkinUnlockProgress(index, skin.m_id));
}

void CloudSaveFacts::ForEachTutorialHint(const Visitor& visit)
{
    // Without a tutorial manager nothing is visited. Steps are known by their position alone, so
    // putting a new one in the middle would give the flags of later steps to their neighbours.
    const auto tutorial = GameContext::Instance()->NUFManager;
    for (size_t i = 0; tutorial && i < tutorial->ContextualNUFSteps().size(); ++i)
        visit(CloudSaveKeys::ContextualNUFStepDoneFormat(i),
              NUFContextualStepBase::ProfileKeyContextualStepDoneFormat(i));
}

void CloudSaveFacts::Add(JsonMap& data, const PlayerProfile& profile, std::string_view cloudKey,
                         std::string_view profileKey)
{
    const auto defaultValue = profile.GetDefaultValue(profileKey);
    // A key without a default is unknown to the profile and is left out. An entry that is already
    // in the save stays, so the first writer wins.
    if (!defaultValue || data.Contains(cloudKey))
        return;
    if (auto value = ToJson(profile.GetValue(profileKey), defaultValue->GetTypeCode()))
        data.Set(std::string(cloudKey), *std::move(value));
    else
        LogUnhandled(defaultValue->GetTypeCode(), profileKey);
}

// Leaving out a default keeps the save small and loses nothing, as SetValueFromCloud fills a gap
// with the default. If a default changes later, the gap is read as the new one.
void CloudSaveFacts::AddIfNotDefault(JsonMap& data, const PlayerProfile& profile, std::string_view cloudKey,
                                     std::string_view profileKey)
{
    if (!profile.IsValueDefault(profileKey))
        Add(data, profile, cloudKey, profileKey);
}

void CloudSaveFacts::SetValueFromCloud(const JsonMap& data, PlayerProfile& profile, std::string_view cloudKey,
                                       std::string_view profileKey)
{
    // Without a default there is no kind to read, so an unknown key is ignored without a message.
    // A value of the wrong kind is logged and leaves the profile as it was.
    const auto defaultValue = profile.GetDefaultValue(profileKey);
    if (!defaultValue)
        return;
    if (const auto value = ReadAs(data, cloudKey, *defaultValue))
        profile.SetValue(profileKey, *value);
    else
        LogCloudSaveError(base::Format("CloudSaveHelper: InvalidCastException for Cloud Key: ({0}) Profile Key: ({1}) "
                                       "DefaultValueType: ({2})",
                                       cloudKey, profileKey, static_cast<int32_t>(defaultValue->GetTypeCode())));
}
