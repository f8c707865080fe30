/*
 * Packs a small set of replacement assets into bundles, has a real backend offer them, and checks
 * that the game takes them up. The constructor does the packing and then starts the server, since
 * the backend reads its content at its start. The test goes through three starts of the game: with
 * the first server, with a second one, and without internet. After each start a run is entered and
 * left, and texts, balance and event cards are compared with the packed values.
 */
#include "online/OnlineGame.h"

#include "content/GameBalancingManager.h"
#include "content/dailymode/DailyModeDefinitions.h"
#include "liveops/events/SurvivalEventManager.h"
#include "profile/RecommendedWeaponLevelDefinitions.h"
#include "text/Localisation.h"

#include <cstdlib>

using namespace testing;

namespace
{

/// The backend has other texts, another balance and other cards for events than those that shipped.
class PayloadTest : public OnlineGameTest
{
protected:
    PayloadTest()
    {
        namespace fs = std::filesystem;
        const fs::path assets = m_folder / "assets", packed = m_folder / "packed";
        // The temporary stream closes at the end of its statement, so the file is complete on disk
        // before the packer reads it.
        const auto write = [&](const std::string& file, const char* json) {
            fs::create_directories((assets / file).parent_path());
            std::ofstream(assets / file) << json;
        };
        write("texts/English.asset.json", R"({"type": "StringTableDiff", "Language": "English",
            "DifEntries": [{"Key": "GENERAL_CANCEL", "Value": "Never mind"}]})");
        // Assets refer to each other by file name without the ending: Levels here is
        // balance/Levels.asset.json, and Days leads on to Order.
        write("balance/RemoteConfigCatalogue.asset.json",
              R"({"type": "GameBalanceCatalogue", "m_recommendedWeaponLevelDefinitions": "Levels",
              "m_dailyModeDefinitions": "Days"})");
        write("balance/Days.asset.json", R"({"type": "DailyModeDefinitions", "m_ordering": "Order",
            "m_definitions": [{"m_Index": 0, "m_stageName": "Clearing", "m_stageHeaderName": "ClearingHeader"}]})");
        write("balance/Order.asset.json",
              R"({"type": "DailyModeRotationDefinition", "m_dailyModeOrder": ["Clearing"]})");
        write("balance/Levels.asset.json", R"({"type": "RecommendedWeaponLevelDefinitions",
            "m_recommendedWeaponLevels": [{"m_normalRecommendedWeaponLevel": 42}]})");
        write("events/RemoteEventCatalogue.asset.json",
              R"({"type": "RemoteEventCatalogue", "m_eventUIPayloadDefinitions": ["Harvest"]})");
        write("events/Harvest.asset.json",
              R"({"type": "EventUIPayloadDefinition", "m_currentUIPrefab": "HarvestLarge"})");
        write("events/HarvestLarge.template.json", "{}");
        const std::string packer = (BuildRoot() / "tools" / "packer").string();
        // Single quotes keep a path with spaces in one piece for the shell.
        const std::string command = packer + " '" + assets.string() + "' '" + packed.string() + "' '" +
                                    (m_folder / "cache").string() + "' '" + SourceRoot().string() + "'";
        EXPECT_EQ(std::system(command.c_str()), 0);
        m_backend.bundles = m_folder / "bundles";
        fs::create_directories(m_backend.bundles);
        // The packer makes a bundle of each top folder; the backend's copies take the names of the
        // resources in config.json below.
        fs::copy(packed / "AssetBundles" / "texts", m_backend.bundles / "Localisation.bundle");
        fs::copy(packed / "AssetBundles" / "balance", m_backend.bundles / "GameConfig.bundle");
        fs::copy(packed / "AssetBundles" / "events", m_backend.bundles / "EventCatalogue.bundle");
        WriteLive("config.json", R"({"minimum_version": "0", "banned_users": [],
            "resources": {"Localisation": {"Version": "2"}, "GameConfig": {"Version": "2"},
            "EventCatalogue": {"Version": "2"}}})");
        // Comes last, as the server must find bundles and configuration in place.
        StartServer();
    }
    ~PayloadTest() override { EXPECT_THAT(m_errors, IsEmpty()); }

    // Entering and leaving a run makes the game change phase, after some frames in which downloads
    // can arrive.
    void ExpectNewsAtTheNextPhase(const char* when)
    {
        Step(20);
        EnterRun("Level01");
        LeaveRun();
        EXPECT_EQ(Localisation::Translate("GENERAL_CANCEL"), "Never mind") << when;
        const GameBalancingManager& balance = *GameContext::Instance()->BalancingManager;
        const auto* levels = balance.RecommendedWeaponLevelDefinitions();
        EXPECT_EQ(levels->GetRecommendedWeaponLevelForStage(0, 0, false), 42) << when;
        EXPECT_EQ(balance.DailyModeDefinitions()->ActiveDailyMissions().size(), 1u) << when;
        const auto& cards = GameContext::Instance()->SurvivalEventManager->m_payloadedEventUIPrefabs;
        // Entries can be null, so the pointer is tested before its name.
        const auto isNew = [](const auto& card) { return card && card->Name() == "HarvestLarge"; };
        EXPECT_TRUE(std::ranges::any_of(cards, isNew)) << when;
    }
};

TEST_F(PayloadTest, NewTextsBalanceAndEventCardsApplyAtTheNextPhaseAndStay)
{
    StartOnline();
    ExpectNewsAtTheNextPhase("at first");
    Restart([&] { StartServer(); });
    ExpectNewsAtTheNextPhase("from another port");
    // With no internet the values can come only from what the device kept of the earlier starts.
    Restart([&] { engine::Device::SetInternet(engine::Reachability::None); });
    ExpectNewsAtTheNextPhase("offline");
}

} // namespace
