/*
 * Checks how the profile stands between the game and its storage: defaults are stored at the first
 * start, reads are served from memory, and writes can be held back, dropped or flushed. GetValue
 * shows what the profile believes and Stored what has been saved, so many tests compare the two.
 * Restart replaces the profile with one loaded from the save, after which the old reference must
 * not be used. Chapter progress is kept in objects of its own and reaches the save with Flush.
 */
#include "support/GameFixture.h"

#include "profile/ProfileKeys.h"
#include "profile/prizes/GachaManager.h"
#include "weapons/WeaponLevelDefinition.h"

#include <gmock/gmock.h>

using namespace testing;
using Brenzo::Core::Storage::KeyValueStorage;

namespace
{

class PlayerProfileTest : public GameTest
{
protected:
    PlayerProfileTest()
    {
        AddWeapon("Unarmed", R"({"m_weaponIndex": 0, "m_initialOwnState": "OWNED", "m_weaponLevels": [{}]})");
        AddWeapon("Rifle", R"({"m_weaponIndex": 7, "m_initialOwnState": "UNDISCOVERED", "m_weaponLevels": [{}, {}]})");
        AddWeapon("Shotgun", R"({"m_weaponIndex": 13, "m_initialOwnState": "LOCKED", "m_weaponLevels": [{}]})");
    }
};

TEST_F(PlayerProfileTest, StoresAllDefaultsAtTheFirstStartOnly)
{
    // The listener has to be registered before the profile is made, since defaults are collected
    // while it starts. That is how other code adds to or overrides them.
    const auto added = PlayerProfile::OnDefaultsInitialised.Add(
        [](PlayerProfile::Values& defaults) { defaults.Set("SoftCurrency", 250); });
    const PlayerProfile& profile = MakeProfile();
    for (const std::string_view key : {"MusicVolume", "SoftCurrency", "WeaponLevel_07", "ChapterStageChallenges_02_09",
                                       "StatZombieTypeKilled_Walker", "HubModeButtonLockedEventEasy",
                                       "EventJourneyKillsKey_2", "SideStory_EVENTS_MAJOR_TITLE_TIGER"})
        EXPECT_TRUE(profile.HasKey(key)) << key;
    EXPECT_EQ(Stored("SoftCurrency"), 250);

    const auto later = PlayerProfile::OnDefaultsInitialised.Add(
        [](PlayerProfile::Values& defaults) { defaults.Set("NewInThisVersion", 3); });
    const PlayerProfile& next = Restart();
    // A default that appears after the first start is not written to the save, but reading the key
    // still finds it. New keys therefore work with old saves.
    EXPECT_FALSE(next.HasKey("NewInThisVersion"));
    EXPECT_EQ(next.GetValue("NewInThisVersion"), 3);
}

TEST_F(PlayerProfileTest, IsNeverFlushedWhenHalfLoaded)
{
    using Brenzo::Core::Storage::File;
    MakeProfile();
    // This goes straight to the storage, past the profile, whose own idea of the stage is still
    // the default -1.
    KeyValueStorage::SetValue(ProfileKeys::HighestStageCompleted(0), 4);
    File::s_onOperation = [](File::Operation operation, const std::string&) {
        // Reads fail and other operations go through, so the profile starts without having seen
        // its save.
        if (operation == File::Operation::Read)
            throw Brenzo::Core::Storage::FileError("refused");
    };
    PlayerProfile& profile = Restart();
    File::s_onOperation = nullptr;
    EXPECT_FALSE(profile.IsLoaded());
    // The storage works again by now, so it is the unfinished load alone that holds the flush
    // back. Otherwise the default progress would replace the 4.
    profile.Flush();
    EXPECT_EQ(Stored(ProfileKeys::HighestStageCompleted(0)), 4);
    m_errors.clear();
}

TEST_F(PlayerProfileTest, StartsEachWeaponAsItsDesignerSaid)
{
    const PlayerProfile& profile = MakeProfile();
    // OWNED is level 0, LOCKED -2 and UNDISCOVERED -3. Levels below 0 thus tell how far the player
    // is from having the weapon.
    EXPECT_EQ(profile.GetValue(ProfileKeys::WeaponLevel(0)), 0);
    EXPECT_EQ(profile.GetValue(ProfileKeys::WeaponLevel(7)), -3);
    EXPECT_EQ(profile.GetValue(ProfileKeys::WeaponLevel(13)), -2);
}

TEST_F(PlayerProfileTest, ReadsAnUnknownKeyAsNothingAndSaysSoOnce)
{
    const PlayerProfile& profile = MakeProfile();
    int warnings = 0;
    // Lines are counted when they are warnings and name the key in brackets, so other messages do
    // not disturb the result.
    const int listener = engine::Log::AddListener(engine::Log::Thread::Any, [&](const engine::LogLine& line) {
        warnings += line.type == engine::LogType::Warning && line.text.find("[EventJourneyPoints_1]") != line.text.npos;
    });
    // A missing value reads as 0 or as an empty text, depending on what is asked for. The second
    // read gives no further warning.
    EXPECT_EQ(profile.GetValue("EventJourneyPoints_1").ToInt32(), 0);
    EXPECT_EQ(profile.GetValue("EventJourneyPoints_1").ToString(), "");
    engine::Log::RemoveListener(listener);
    EXPECT_EQ(warnings, 1);

    // Asking for the default is another matter than reading: it gives nullopt and logs an error,
    // and a key without a default never counts as being at its default.
    EXPECT_EQ(profile.GetDefaultValue("EventJourneyPoints_1"), std::nullopt);
    EXPECT_FALSE(profile.IsValueDefault("EventJourneyPoints_1"));
    EXPECT_THAT(m_errors, Each(Eq("Couldn't find default value for profile key: EventJourneyPoints_1")));
}

TEST_F(PlayerProfileTest, TellsADefaultByItsKindToo)
{
    PlayerProfile& profile = MakeProfile();
    // A float zero is not taken for the default, since the kind is compared along with the number.
    // The reset brings back the default with its own kind.
    profile.SetValue(ProfileKeys::RunGoldEarnt, 0.0f);
    EXPECT_FALSE(profile.IsValueDefault(ProfileKeys::RunGoldEarnt));
    profile.ResetValueToDefault(ProfileKeys::RunGoldEarnt);
    EXPECT_TRUE(profile.IsValueDefault(ProfileKeys::RunGoldEarnt));
}

TEST_F(PlayerProfileTest, HoldsWritesBackUntilTheLastPauseEnds)
{
    PlayerProfile& profile = MakeProfile();
    // Pauses are counted, and this surplus call must not take the count below zero. At -1 the two
    // pauses would only reach 1, and the first release further down would already let the writes
    // through.
    profile.PauseProfileWrites(false); // one too many
    profile.PauseProfileWrites(true);
    profile.PauseProfileWrites(true);
    profile.SetValue(ProfileKeys::NUFStep, 1);
    profile.SetValue(ProfileKeys::NUFStep, 2);
    profile.PauseProfileWrites(false);
    EXPECT_TRUE(profile.ProfileWritesPaused());
    // One pause is left, so the game sees the new value while the save still has the old one. When
    // the last pause ends, the latest of the two writes is stored.
    EXPECT_EQ(profile.GetValue(ProfileKeys::NUFStep), 2);
    EXPECT_EQ(Stored("NUFStep"), 0);
    profile.PauseProfileWrites(false);
    EXPECT_EQ(Stored("NUFStep"), 2);
}

TEST_F(PlayerProfileTest, ForgetsWritesThatAreDropped)
{
    PlayerProfile& profile = MakeProfile();
    profile.PauseProfileWrites(true);
    profile.SetValue(ProfileKeys::NUFStep, 5);
    // Dropping the writes does not touch the values in memory: the 5 stays readable until
    // ClearCache makes the profile go back to the storage.
    profile.ClearPendingWrites();
    profile.PauseProfileWrites(false);
    EXPECT_EQ(profile.GetValue(ProfileKeys::NUFStep), 5);
    profile.ClearCache();
    EXPECT_EQ(profile.GetValue(ProfileKeys::NUFStep), 0);
}

TEST_F(PlayerProfileTest, CountsUpAndDown)
{
    PlayerProfile& profile = MakeProfile();
    std::vector<std::string> told;
    const auto listener = PlayerProfile::OnIntPseudoCurrencyIncremented.Add(
        [&](std::string_view key, int increment, int balance, IncrementContext context) {
            told.push_back(std::string(key) + " " + std::to_string(increment) + " " + std::to_string(balance) + " " +
                           base::EnumToText(context));
        });
    // A sum never falls below 0 or beyond the largest int. A limit caps an increase, but a value
    // already above it is kept: 25 stays 25 with a limit of 20. Where a float step is to be
    // rounded, halves go to the even number, so 2.5 becomes 2 and 3.5 becomes 4.
    const struct
    {
        Value before;
        std::function<void()> increment;
        Value after;
    } cases[] = {
        {5, [&] { profile.IncrementValue("Count", -8, IncrementContext::StoryRun); }, 0},
        {5, [&] { profile.IncrementValue("Count", 3, IncrementContext::NotRelevant); }, 8},
        {INT32_MAX, [&] { profile.IncrementValue("Count", 1, IncrementContext::NotRelevant); }, INT32_MAX},
        {5, [&] { profile.IncrementValue("Count", 30, 20, IncrementContext::IAP); }, 20},
        {25, [&] { profile.IncrementValue("Count", 1, 20, IncrementContext::NotRelevant); }, 25},
        {2, [&] { profile.IncrementValue("Count", 0.5f, IncrementContext::Debug, true); }, 2},
        {3, [&] { profile.IncrementValue("Count", 0.5f, IncrementContext::Debug, true); }, 4},
        {0, [&] { profile.IncrementValue("Count", -2.5f, IncrementContext::Debug, true); }, 0},
        {2, [&] { profile.IncrementValue("Count", 0.5f, IncrementContext::Debug, false); }, 2.5f},
    };
    for (const auto& test : cases)
    {
        profile.SetValue("Count", test.before);
        test.increment();
        EXPECT_EQ(profile.GetValue("Count"), test.after) << &test - cases;
    }
    // Listeners hear the step that was asked for, not the one that took effect: -8 from 5 is told
    // as -8 with a balance of 0. Steps marked NotRelevant are silent, and so are the float steps.
    EXPECT_THAT(told, ElementsAre("Count -8 0 StoryRun", "Count 30 20 IAP"));
}

TEST_F(PlayerProfileTest, SavesTheStoryAndTheBestLevelsWithEveryFlush)
{
    PlayerProfile& profile = MakeProfile();
    profile.ChapterProgress()[1].SetChallengeComplete(4, 2, false);
    // Setting a value does not check it against the two levels that the rifle has. The best level
    // is taken over at the flush, so the 3 has to be flushed before it is lowered to 1.
    profile.SetValue(ProfileKeys::WeaponLevel(7), 3);
    profile.Flush();
    profile.SetValue(ProfileKeys::WeaponLevel(7), 1);
    profile.Flush();

    const PlayerProfile& next = Restart();
    EXPECT_TRUE(next.ChapterProgress()[1].IsChallengeComplete(4, 2, false));
    EXPECT_EQ(next.GetValue(ProfileKeys::WeaponLevel(7)), 1);
    EXPECT_EQ(next.GetValue(ProfileKeys::MaxWeaponLevel(7)), 3);
}

TEST_F(PlayerProfileTest, GrowsTheSaveOnlyByWhatChanged)
{
    PlayerProfile& profile = MakeProfile();
    // The first flush may still have something to write. After it nothing changes, so neither
    // another flush nor a reset of values already at their defaults may add to the journal.
    profile.Flush();
    const auto size = std::filesystem::file_size(m_save.Journal());
    profile.Flush();
    profile.ResetEndOfRunValues();
    EXPECT_EQ(std::filesystem::file_size(m_save.Journal()), size);
}

TEST_F(PlayerProfileTest, BeginsAnewWithTheSaveOfAnotherPlayer)
{
    PlayerProfile& profile = MakeProfile();
    profile.SetValue(ProfileKeys::NUFStep, 9);
    profile.ChapterProgress()[0].SetHighestStageCompleted(4);
    profile.Flush();

    // The pause is left open on purpose: the defaults of the new save have to be stored in spite
    // of it.
    profile.PauseProfileWrites(true);
    m_save.Clear();
    profile.ResetDefaults();
    EXPECT_EQ(profile.GetValue(ProfileKeys::NUFStep), 0);
    // The chapter progress is fetched anew through the profile, and -1 means that no stage has
    // been completed.
    EXPECT_EQ(profile.ChapterProgress()[0].HighestStageCompleted(), -1);
    EXPECT_EQ(Stored("NUFStep"), 0) << "the first defaults do not wait";
}

TEST_F(PlayerProfileTest, ClearsTheWayForANewRun)
{
    SetCrates(R"({"m_storyProgressSoftCurrencyMultipliers": [1.5, 2.0]})");
    PlayerProfile& profile = MakeProfile();
    m_game->GachaManager = AddPart<GachaManager>("GachaManager");
    const std::vector<std::string> cleared = {"RunLevelSelected",       "RunWeaponSlotContents_01",
                                              "RunChallengeTarget_04",  "RunChapterChallengeProgress_02",
                                              "RunCompanionSlotForced", "RunSpecialAmmoEquipped_007"};
    const std::vector<std::string> kept = {"RunChapterIndex", "RunWeaponSlotTrial_00",
                                           "RunChapterChallengeProgress_03"};
    // 77 marks each key, so a reset is recognised by the default coming back and a key left alone
    // by the 77.
    for (const auto& keys : {cleared, kept})
        for (const std::string& key : keys)
            profile.SetValue(key, 77);

    profile.ResetLevelSetupValues();
    for (const std::string& key : cleared)
        EXPECT_TRUE(profile.IsValueDefault(key)) << key;
    for (const std::string& key : kept)
        EXPECT_EQ(profile.GetValue(key), 77) << key;
    // A new profile is in the first chapter, so the first multiplier of the list is copied into
    // the run.
    EXPECT_EQ(profile.GetValue(ProfileKeys::RunSoftCurrencyMultiplier), 1.5f);

    // The two resets cover different keys. The end of a run clears the trial slot that the level
    // setup had spared, and leaves the challenge target that belongs to the setup.
    profile.SetValue(ProfileKeys::RunChallengeTarget(0), 5);
    profile.ResetEndOfRunValues();
    EXPECT_EQ(profile.GetValue(ProfileKeys::RunChallengeTarget(0)), 5);
    EXPECT_TRUE(profile.IsValueDefault(ProfileKeys::RunWeaponSlotTrial(0)));
}

} // namespace
