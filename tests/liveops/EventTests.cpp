/*
 * Runs live events without a level: the JSON of an event is loaded and started, runs are reported
 * to the SurvivalEventManager with points written into the profile, and the progress, prizes and
 * offers that result are read back. Begin and Run carry most tests; Begin must come first, as Run
 * adds to the journey it has started. The manager, the profile and the currency handler hang on
 * the game the fixture builds, and the code under test finds them there. The last group sets the
 * clock and checks leaderboard ranks, how long scores stay valid, and the panel for a new best.
 */
#include "core/json/JSON.h"
#include "engine/time/Time.h"
#include "liveops/EventTracks.h"
#include "liveops/events/EventLeaderboard.h"
#include "liveops/events/SurvivalEventManager.h"
#include "profile/ProfileKeys.h"
#include "profile/money/CurrencyHandler.h"
#include "screens/events/EventDifficultySelectScreen.h"
#include "screens/events/results/LeaderboardNewBestReveal.h"
#include "support/Fields.h"
#include "support/GameFixture.h"
#include "text/SmartText.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/WeaponQueries.h"

#include <gmock/gmock.h>

using Brenzo::Core::JSON;
using Brenzo::Core::JsonList;
using Brenzo::Core::JsonMap;

namespace
{

class LiveEvent : public GameTest
{
protected:
    LiveEvent()
    {
        // The index 13 is what WeaponID and PrizeData refer to in the events below; no other
        // weapon exists here.
        m_shotgun = &AddWeapon("Shotgun", R"({"m_weaponIndex": 13, "m_class": "SHOTGUN", "m_weaponLevels": [{}]})");
        AddPart<CurrencyHandler>("CurrencyHandler");
        MakeProfile().SetValue(ProfileKeys::CurrentMode, static_cast<int>(GameMode::Event));
        m_events = m_game->SurvivalEventManager = AddPart<SurvivalEventManager>("Events");
        m_events->m_zombiePointValues = {{ZombieProxy::Trivial, 10}, {ZombieProxy::Hard, 25}};
        m_events->SwitchEventTrack(EventTrackType::Easy);
    }

    // Makes the event current before its progress is started. The result refers to the manager's
    // own progress, so it also shows what later calls of Run change.
    EventProgress& Begin(std::string_view json)
    {
        const auto event = std::make_shared<EventDefinition>();
        event->Load(json);
        m_events->SetCurrentEvent(event);
        m_events->EventProgress().StartEvent(event);
        m_events->EventProgress().StartJourney();
        return m_events->EventProgress();
    }

    // The points are written between start and completion, as kills of a run would be. Together
    // with the CompletionPoints of the stage they make up what the run adds to the journey.
    void Run(int killPoints)
    {
        m_events->RunStarted();
        m_game->PlayerProfile->SetValue(ProfileKeys::EventRunPointsOtherKills, killPoints);
        m_events->RunCompleted();
        m_events->OnResultsScreenEnter();
    }

    engine::Ref<SurvivalEventManager> m_events;
    const WeaponDefinition* m_shotgun = nullptr;
};

TEST_F(LiveEvent, ReadsWhatItWrote)
{
    // Parts of this are meant to be dropped or read in a second form, such as the "x" among the
    // weapon prizes, so the reading is tested along with the writing.
    EventDefinition event;
    event.Load(R"({"Name": "MILL_PART2", "TrackType": 4, "SoftCurrencyPerPoint": 1, "WeaponPrizes": [3, "x"],
        "LaunchOfferLevelIndexs": [3, {"StageIndex": 5, "OfferID": 2}], "ProductsIAP": ["a", "b"], "ProductsReward": [""],
        "ZombiePointsOverrides": [{"Proxy": "Hard", "Points": 40}], "DifficultyTiers": [{"WeaponPrize": -2}],
        "Levels": [{"Weapons": [5, 7], "NumGachaPrizesMin": 0, "GachaID": "Box",
                    "WeaponLoadout": {"LoadoutItems": [{"WeaponID": 4}, {"WeaponID": 13, "AllowTrial": true}]}}]})");
    EventDefinition again;
    again.Load(event.ToJSON());

    // What the first reading dropped is gone from both texts, so a second round must change
    // nothing more.
    EXPECT_EQ(again.ToJSON(), event.ToJSON());
    EXPECT_EQ(again.EventNameNoPart(), "MILL");
    EXPECT_EQ(again.TrackType, EventTrackType::Medium);
    EXPECT_THAT(again.m_weaponPrizes, testing::ElementsAre(3));
    // A plain 3 means stage 3 with offer 0; the object names both numbers itself.
    EXPECT_TRUE(again.ShouldShowOffer(3, 0) && again.ShouldShowOffer(5, 2));
    EXPECT_EQ(again.GetZombiePointValue(ZombieProxy::Hard), 40);
    EXPECT_TRUE(again.IsLockboxWeaponPrize(0));
    const EventStageDefinition& stage = *again.GetStage(0);
    EXPECT_THAT(stage.m_weaponSlots, testing::ElementsAre(5));
    EXPECT_EQ(stage.TypeOfStageLockbox, EventStageDefinition::StageLockboxType::GachaBox);
    // Of the two items only weapon 13 is left, as the fixture knows no weapon 4.
    EXPECT_EQ(stage.m_weaponLoadout.m_loadoutItems.size(), 1u);
    EXPECT_TRUE(stage.m_weaponLoadout.IsTrialWeapon(*m_shotgun));
}

TEST(EventStage, KnowsWhereAnAssetLiesAmongTheResources)
{
    // What is left of a path is the part after "Assets/Resources/", without its extension. A path
    // not of that form gives an empty one.
    for (const auto& [path, resource] : {std::pair("Assets/Resources/Levels/Road.asset", "Levels/Road"),
                                         {"Assets/Levels/Road.asset", ""},
                                         {"Resources/Road", ""}})
        EXPECT_EQ(EventStageDefinition::AssetPathToResourcesPath(path), resource);
}

// The first journey brings 500 + 120 for its first stage and 0 + 30 for its second, 650 in all.
// The next one stands at 500 + 10 = 510 after one stage, and the best stays 650.
TEST_F(LiveEvent, AddsUpAJourneyAndKeepsTheBest)
{
    EventProgress& progress =
        Begin(R"({"Levels": [{"CompletionPoints": 500, "GachaID": "Box"}, {"CompletionPoints": 0}]})");
    // A failed run earns no crate and does not end the journey: the same stage is completed next.
    m_events->RunFailed();
    EXPECT_TRUE(progress.DidPlayerDie());
    EXPECT_FALSE(progress.IsMilestoneCrateAvailable());

    Run(120);
    EXPECT_TRUE(progress.IsMilestoneCrateAvailable());
    Run(30);
    EXPECT_TRUE(progress.JourneyComplete());
    // Past the last stage there is none to point to, so callers have to expect null once a journey
    // is complete.
    EXPECT_EQ(progress.EventStageDef(), nullptr);

    progress.RestartEvent();
    progress.StartJourney();
    Run(10);
    EXPECT_EQ(progress.JourneyPoints(), 510);
    EXPECT_EQ(progress.BestJourneyPoints(), 650);
}

TEST_F(LiveEvent, CannotBePlayedWithoutStages)
{
    // The first has something other than a list for its levels. The second has a stage but asks
    // for a later app version. Begin calls StartJourney on both, which must start nothing.
    for (const char* event : {R"({"Levels": 7})", R"({"MinimumAppVersion": "999.0", "Levels": [{}]})"})
    {
        const EventProgress& progress = Begin(event);
        EXPECT_FALSE(progress.JourneyInProgress() || progress.JourneyComplete());
    }
}

TEST_F(LiveEvent, AsksForATierUntilThePlayerHasSetOut)
{
    EventProgress& progress =
        Begin(R"({"TrackType": 3, "Levels": [{}, {}], "DifficultyTiers": [{}, {"LockedByDefault": true}]})");
    EXPECT_FALSE(EventDifficultyPopup::IsNeeded()) << "only one is open";
    // The list names the tiers whose rewards were collected. With tier 0 in it, tier 1 opens
    // although it is locked by default, and there is a choice to make.
    m_game->PlayerProfile->SetValue(ExtensionMethods::EventDifficultyRewardsCollected(EventTrackType::Easy), "[0]");
    EXPECT_TRUE(EventDifficultyPopup::IsNeeded());
    // Even a failed run counts as setting out, so the tier can no longer be chosen until the event
    // is restarted.
    m_events->RunFailed();
    EXPECT_FALSE(EventDifficultyPopup::IsNeeded());
    progress.RestartEvent();
    progress.StartJourney(); // as the map does at once
    EXPECT_TRUE(EventDifficultyPopup::IsNeeded());
}

TEST_F(LiveEvent, PaysEachRungOfItsLadderOnce)
{
    const auto gold = m_game->CurrencyHandler;
    const int before = gold->Get(CurrencyType::Premium);
    // The ladder is JSON inside JSON: a prize is text within its rung, the rungs are text within
    // the ladder, and the ladder is text within the event. Each layer is therefore serialised on
    // its own.
    const auto rung = [](int score, int prize) {
        return JsonList{std::to_string(score), JSON::Serialise(JsonMap{{"Type", 1}, {"Quantity", prize}})};
    };
    const std::string rungs = JSON::Serialise(JsonList{rung(100, 1), rung(101, 10), rung(300, 100)});
    const std::string ladder = JSON::Serialise(JsonMap{{"tiers", rungs}, {"name", "Rungs"}});
    EventProgress& progress = Begin(
        JSON::Serialise(JsonMap{{"PrizeLadderJSON", ladder}, {"Levels", JsonList{JsonMap{{"CompletionPoints", 0}}}}}));
    // The second number is the sum paid so far. 100 pays 1, 101 adds 10, 90 reaches nothing, 500
    // adds 100, and 400 finds its rungs paid already. With CompletionPoints of 0 the journey is
    // worth exactly the points of the run.
    for (const auto& [points, paid] : {std::pair(100, 1), {101, 11}, {90, 11}, {500, 111}, {400, 111}})
    {
        Run(points);
        // This depends on reaching the lowest rung, not on being paid: 400 shows the update though
        // it brings nothing new.
        EXPECT_EQ(progress.ShouldShowPointsUpdate(), points >= 100);
        progress.ProcessPoints();
        EXPECT_EQ(gold->Get(CurrencyType::Premium) - before, paid) << points;
        progress.RestartEvent();
        progress.StartJourney();
    }
}

/// Which saves what was paid before it.
TEST_F(LiveEvent, NotesARungInTheSameSaveEvenWithAWeaponAboveIt)
{
    const auto rung = [](int score, PrizeType type, int quantity) {
        return JsonList{
            std::to_string(score),
            JSON::Serialise(JsonMap{{"Type", static_cast<int>(type)}, {"Quantity", quantity}, {"PrizeData", 13}})};
    };
    const std::string rungs =
        JSON::Serialise(JsonList{rung(100, PrizeType::PremiumCurrency, 50), rung(200, PrizeType::Weapon, 1)});
    const std::string ladder = JSON::Serialise(JsonMap{{"tiers", rungs}, {"name", "Rungs"}});
    EventProgress& progress = Begin(
        JSON::Serialise(JsonMap{{"PrizeLadderJSON", ladder}, {"Levels", JsonList{JsonMap{{"CompletionPoints", 0}}}}}));
    Run(300);
    // Writes what is still pending, so that the count below holds only what ProcessPoints causes.
    m_game->PlayerProfile->Flush();
    using namespace Brenzo::Core::Storage;
    int flushes = 0;
    const engine::Subscription counting = KeyValueStorage::OnBeforeFlushed.Add([&] { ++flushes; });
    progress.ProcessPoints();
    EXPECT_EQ(Utils::GetWeaponCurrentLevel(*m_shotgun, false), 0);
    // 300 points reach both rungs in one call. A second flush would mean that the currency, the
    // weapon and the note of what was paid could be saved apart from each other.
    EXPECT_EQ(flushes, 1);
}

TEST_F(LiveEvent, ShiftsItsCastsByTheChosenTier)
{
    m_events->m_proxyZombieResourceNames = {"A", "B", "C", "D", "E"};
    Begin(R"({"Levels": [{"ZombieProxyResource": "B"}, {"ZombieProxyResource": "C"}], "DifficultyTiers": [
        {"StartingZombieProxy": 0}, {"StartingZombieProxy": 3}, {"StartingZombieProxy": 9}]})");
    // Tier -1 leaves the stage its own C, and tier 1 moves it on to D. Tier 7 is beyond the three
    // there are and gives E, where the list of names ends.
    for (const auto& [tier, cast] : {std::pair(-1, "C"), {1, "D"}, {7, "E"}})
    {
        m_events->EnterEventOnDifficulty(tier);
        EXPECT_EQ(m_events->GetNextProxyZombieResource(*m_events->CurrentEvent()->GetStage(1)), cast) << tier;
    }
}

TEST_F(LiveEvent, CountsWeaponChallengesAmongThemselves)
{
    const EventProgress& progress = Begin(R"({"Challenges": [{"ChallengeType": 2, "CompanionIndex": 1}, {"WeaponID": 2},
        {"ChallengeType": 1, "WeaponClass": "SHOTGUN", "Multiplier": 2}], "Levels": [{"Challenges": [{"WeaponID": 13}]}]})");
    // Without the companion challenge, the one for weapon 2 is number 0, the one for shotguns 1,
    // and the one of the stage 2. The shotgun fits both 1 and 2, and 1 is reported with its
    // multiplier of 2.
    EXPECT_EQ(progress.GetMultiplierForWeapon(*m_shotgun).challengeIndex, 1);
    EXPECT_EQ(progress.GetMultiplierForWeapon(*m_shotgun).multiplier, 2.0f);
    EXPECT_EQ(progress.GetWeaponChallenge(2)->m_weaponID, 13);
}

TEST_F(LiveEvent, IsCorrectedByALaterRecordAndOutlivesAMalformedNeighbour)
{
    // The name is used for the event and for its leaderboard alike, so a test can tell from either
    // which record is in force.
    const auto record = [](int id, const char* hash, const char* name, const char* version) {
        return std::make_shared<LimitedTimeEvent>(LimitedTimeEvent{.ID = id,
                                                                   .Data = {{"Name", name},
                                                                            {"TrackType", 3},
                                                                            {"MinimumAppVersion", version},
                                                                            {"Levels", Brenzo::Core::JsonList()}},
                                                                   .Hash = hash,
                                                                   .Leaderboards = {{{.Name = name}}}});
    };
    // "soon" is no version, so record 1 is left out, while record 2 from the same batch has to
    // survive.
    m_events->EventsLoaded({{1, record(1, "a", "Broken", "soon")}, {2, record(2, "a", "Mill", "")}});
    m_events->EventsLoaded({{2, record(2, "b", "Windmill", "")}});
    const auto events = m_events->GetAllEventsOnTrack(EventTrackType::Easy);
    ASSERT_EQ(events.size(), 1u);
    EXPECT_EQ(events[0]->m_eventName, "Windmill");

    // The third record arrives while its event is the current one, so the leaderboard already in
    // use has to follow it.
    m_events->SetCurrentEvent(events[0]);
    m_events->EventsLoaded({{2, record(2, "c", "Watermill", "")}});
    EXPECT_EQ(m_events->Leaderboard()->GetLeaderboardName(), "Watermill") << "its ranks are corrected, too";
}

class EventRanks : public LiveEvent
{
protected:
    // A fixed clock makes the end times below relative to second 1,000,000: an end of 1,000,250 is
    // 250 seconds away, and an end of 0 is long past.
    EventRanks() { engine::Time::SetUtcNow(base::DateTime::FromUnixSeconds(1'000'000)); }

    static std::shared_ptr<EventLeaderboard> MakeBoard(int64_t end)
    {
        const auto tier = [](int best, int worst) {
            Brenzo::Orbalt::Services::Reward reward;
            reward.MinRank = best;
            reward.MaxRank = worst;
            return reward;
        };
        return std::make_shared<EventLeaderboard>(
            std::make_shared<LimitedTimeEvent>(
                LimitedTimeEvent{.EndTimeRaw = end, .Rewards = {{tier(1, 1), tier(2, 10), tier(11, 1100)}}}),
            50);
    }
};

TEST_F(EventRanks, HaveTiers)
{
    const auto board = MakeBoard(0);
    // The target is the worst rank of the next better tier: from 5 it is 1, from 11 it is 10. Rank
    // 1 has nothing above it and rank 5000 is in no tier, so both get -1.
    const std::tuple<int, int, int, const char*> ranks[] = {
        {1, 0, -1, "#1 - #1"}, {5, 1, 1, "#2 - #10"}, {11, 2, 10, "#11 - #1,100"}, {5000, -1, -1, ""}};
    for (const auto& [rank, tier, target, range] : ranks)
    {
        EXPECT_EQ(board->GetCurrentRewardTier(rank), tier);
        EXPECT_EQ(board->GetTargetRank(rank), target);
        EXPECT_EQ(board->GetTierMinMaxString(rank), range);
    }
}

// The event ends after 250 seconds. Scores recorded at 0 hold at 179 and not at 180. Those of 180
// are only 100 seconds old at 280, but the end lies between. Those of 280 were recorded after the
// end, so at 380 only their age counts.
TEST_F(EventRanks, StayFreshForThreeMinutesButNotBeyondTheEnd)
{
    const auto board = MakeBoard(1'000'250);
    board->RecordScoreValidity();
    Step(1, 179.0f);
    EXPECT_TRUE(board->ScoresValid());
    Step(1, 1.0f);
    EXPECT_FALSE(board->ScoresValid());
    board->RecordScoreValidity();
    Step(1, 100.0f); // the event is over
    EXPECT_FALSE(board->ScoresValid());
    board->RecordScoreValidity();
    Step(1, 100.0f);
    EXPECT_TRUE(board->ScoresValid());
}

TEST_F(EventRanks, ANewBestShowsItsBadgeAndCountsUpToItsRank)
{
    auto* reveal = AddPart<LeaderboardNewBestReveal>("Panel");
    std::map<std::string, engine::Ref<engine::SceneObject>> badges;
    // The panel is not loaded from a scene, so its fields are filled by name, and the maps keep
    // the same objects for the checks.
    for (const std::string badge : {"other", "bronze", "silver", "gold"})
        SetField(*reveal, "m_" + badge, badges[badge] = engine::SceneObject::Create(badge));
    std::map<std::string, engine::Ref<SmartText>> labels;
    for (const std::string label : {"tier", "score", "rank"})
        SetField(*reveal, "m_" + label, labels[label] = AddPart<SmartText>(label));

    reveal->Populate(12345, 1204, 0);
    EXPECT_TRUE(badges["gold"]->ActiveSelf() && !badges["other"]->ActiveSelf());
    // The tier is counted from 0 but shown from 1, so 7 reads "8".
    reveal->Populate(12345, 1204, 7);
    EXPECT_TRUE(badges["other"]->ActiveSelf() && !badges["gold"]->ActiveSelf());
    EXPECT_EQ(labels["tier"]->GetText(), "8");
    EXPECT_EQ(labels["rank"]->GetText(), "1,204");
    // The way is 1204 - 87 = 1117 in one second. After a quarter of it 1204 - 279.25 = 924.75 is
    // shown as 925; the five steps after that go past the end and must stop at 87.
    reveal->LerpRank(1204, 87);
    Step(1, 0.25f);
    EXPECT_EQ(labels["rank"]->GetText(), "925");
    Step(5, 0.25f);
    EXPECT_EQ(labels["rank"]->GetText(), "87");
    // With no way to go, the call only has to return.
    reveal->LerpRank(87, 87);
}

} // namespace
