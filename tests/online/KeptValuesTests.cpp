// A value of the profile that no cloud save has is lost on the player's next device, and nothing tells.

#include "content/weapons/WeaponDefinition.h"
#include "core/json/JSON.h"
#include "online/cloudsave/CloudSaveHelper.h"
#include "online/cloudsave/CloudSaveKeys.h"
#include "profile/PlayerProfile.h"
#include "support/StartedGame.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>
#include <gmock/gmock.h>
#include <set>

namespace
{

// Names a value, or a family of values, that no cloud save has to carry. The test compares only
// the name; the reason is for whoever reads or extends the list.
struct Kept
{
    std::string_view name; // or how it begins
    std::string_view why;
};

// The first entry that a key begins with is the one that counts, so the order matters where one
// name begins another: "NotificationsEnabled" has to stand before "Notification", which would
// otherwise take its key and leave the longer entry looking superfluous.
constexpr Kept OnTheDevice[] = {
    // Each run, and each visit to the menus, begins with these anew.
    {"Run", "what the menus and a run tell each other"},
    {"EventRun", "what a run tells its results"},
    {"UI", "what the menus showed last"},
    {"FromRetryNavigate", "where the menus go next"},
    {"LastStoryStagesPlayed", "what was played last"},
    {"CurrentMode", "what is played"},
    {"ZQ1EDaily", "what is played"},
    {"PreviousZQ1ESelectedWeapons", "what was lent last"},
    {"DailyModePrevDefinition", "what was played last"},
    {"DailyModeRunCompleted", "what a run tells its results"},
    {"DailyModeLevelHeaderCache", "follows from the day"},
    {"DailyModeFirstDayEpoch", "follows from the day"},
    {"DailyModeDeviceTimeCache", "this device's clock"},
    {"DailyModeLastLTEUsed", "follows from the day"},
    {"RetryDeathCounter", "how it goes just now"},
    {"AdaptiveDifficultyLosses", "how it goes just now"},
    {"EventCompletedJourneyPoints", "what a run tells its results"},
    {"EventScoreUnsent", "the device that has the score sends it"},
    {"EventJourneyKillsKey_2", "side stories count none"},
    {"EventBestJourneyPoints_2", "side stories count none"},
    // How the game is set on this device.
    {"Music", "a setting"},
    {"SFX", "a setting"},
    {"Input", "a setting"},
    {"LiveStream", "a setting"},
    {"PreferedFramerate", "a setting"},
    {"NotificationsEnabled", "a setting"},
    {"DebugURCEnvironment", "a setting"},
    {"GooglePlayLoginStatus", "this device's account"},
    {"CachedOrbaltID", "this device's account"},
    {"RestoredFromCloud", "what this device did"},
    {"CloudNotificationsAsk", "what this device asked"},
    {"MissionsMigratedFlag", "what this device did"},
    {"NUFVersion", "what this device did"},
    // Seen or asked once on each device.
    {"Notification", "a badge"},
    {"HubModeButtonLocked", "a badge"},
    {"SideStory_", "a badge"},
    {"EventHasSeenCurrent", "a badge"},
    {"EventForceEquipNUFShown", "a hint"},
    {"HasSeenEndGameCutscene", "the endings may be seen again"},
    {"ShowMoreEndingsPopup", "a hint"},
    {"ShouldShowCorvaneButton", "a hint"},
    {"NumTimesSeenRateGame", "a question"},
    {"ShouldSkipRateGame", "a question"},
    {"DailyModeUpsell", "an offer"},
    {"Page", "an offer"},
    {"SharePost", "an offer"},
    // Crates are opened where they were won, and each device shuffles its own bags.
    {"UnopenedCrates", "opened where they were won"},
    {"LootBag", "this device's chances"},
    // No prize asks for these counts.
    {"StatBarrelsExploded", "a count"},
    {"StatBulletsFired", "a count"},
    {"StatCratesOpened", "a count"},
    {"StatCriticalHits", "a count"},
    {"StatKillsWithPerk", "a count"},
    {"StatShanksUsed", "a count"},
    {"StatZombieGlances", "a count"},
    {"StatZombieTypeKilled", "a count"},
    {"StatZombiesKilledByClass", "a count"},
    {"StatsDailyModesComplete", "a count"},
    {"StatsWinsWithCompanions", "a count"},
    {"DailyModeWeeklyFinished", "follows from the goals earned"},
    {"MaxWeaponLevel", "follows from the weapon's level"},
    {"SoftCurrency", "nobody has any"},
    {"ModPoints", "nobody has any"},
};

std::string SaveNow()
{
    Brenzo::Core::JsonMap save = CloudSaveHelper::GeneratePrivateCloudSave();
    // The time differs from one save to the next, and with it in place every value would seem to
    // be saved.
    save.Remove(CloudSaveKeys::SaveTime);
    return Brenzo::Core::JSON::Serialise(save);
}

// Gives a value of the same type that differs from the one passed in, so that a save that includes
// it has to change: true becomes false, 5 becomes 12. Any text becomes "[1]", so this works as
// long as the text is not that already.
PlayerProfile::Value AnotherThan(const PlayerProfile::Value& value)
{
    using enum Brenzo::Core::Storage::TypeCode;
    switch (value.GetTypeCode())
    {
    case Boolean:
        return !value.ToBoolean();
    case Single:
        return value.ToSingle() + 1.0f;
    case String:
        return "[1]";
    case Int64:
        return value.ToInt64() + 7;
    default:
        return value.ToInt32() + 7;
    }
}

// Changes one value of the profile at a time and looks whether the cloud save changes with it. A
// value that leaves no trace there must be listed in OnTheDevice, and an entry of that list must
// be needed by at least one such value. A new key thus fails here until somebody decides where it
// belongs.
TEST_F(StartedGameTest, EachValueOfTheProfileIsInTheCloudSaveOrStaysOnTheDeviceForAReason)
{
    StartMenus();
    auto weapons = Utils::GetWeaponList();
    std::erase_if(weapons, [](const auto& weapon) { return !weapon->m_equippable; }); // lent, or held by nobody
    // Starts with all the names and loses each one that a key has needed.
    std::set<std::string_view> unused;
    for (const Kept& kept : OnTheDevice)
        unused.insert(kept.name);
    // Only the keys come from here. The defaults depend on the weapons passed in, so the keys of a
    // weapon that was removed above are not looked at.
    for (const auto& [key, value] :
         PlayerProfile::InitialiseDefaultValues(weapons, PlayerProfile::InitChapterProgress()))
    {
        const PlayerProfile::Value now = Profile().GetValue(key);
        // Taken anew for each key, right before the change, so the two saves differ by this one
        // value alone.
        const std::string before = SaveNow();
        Profile().SetValue(key, AnotherThan(now));
        const bool isSaved = SaveNow() != before;
        // Put back before anything can skip the rest of the round, or the change would leak into
        // the checks of later keys.
        Profile().SetValue(key, now);
        // A saved key does not touch the set, so an entry made for it stays there and is reported
        // at the end.
        if (isSaved || key.ends_with("_SeenStatus")) // a badge of each skin
            continue;
        const auto kept = std::ranges::find_if(
            OnTheDevice, [&](std::string_view name) { return key.starts_with(name); }, &Kept::name);
        if (kept == std::end(OnTheDevice))
            ADD_FAILURE() << key << " belongs into CloudSaveFacts.cpp, or into the list above";
        else
            unused.erase(kept->name);
    }
    // What is left was needed by no key: either the cloud save carries the value by now, or no key
    // begins with that name.
    EXPECT_THAT(unused, testing::IsEmpty()) << "the cloud save has them, or nobody";
}

} // namespace
