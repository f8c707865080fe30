#include "content/GameBalancingManager.h"
#include "content/bundles/AssetBundleManager.h"
#include "engine/objects/Objects.h"
#include "profile/PlayerProfile.h"
#include "profile/prizes/GachaManager.h"
#include "support/StartedGame.h"

#include <gmock/gmock.h>

using engine::SceneObject;
using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::ElementsAreArray;
using testing::HasSubstr;

namespace
{

/// From the game's first scene on.
class BootTest : public StartedGameTest
{
protected:
    explicit BootTest(const std::filesystem::path& content = BuildRoot() / "content")
        : StartedGameTest({.content = content})
    {
        engine::Scenes::Load("Scenes/Start");
        StepUntil([] { return GameContext::Exists(); });
    }

    /// What the log says in a category, in order.
    std::vector<std::string> Lines(const std::string& category) const
    {
        std::vector<std::string> found;
        for (const std::string& line : m_lines)
            if (line.find('[' + category + ']') != std::string::npos)
                found.push_back(line.substr(line.rfind("> ") + 2));
        return found;
    }
};

TEST_F(BootTest, MakesAllPartsInTheirOrder)
{
    EXPECT_FALSE(GameContext::Initialised());
    GameContext::Initialise(); // as every screen does
    const engine::Ref<GameContext> game = GameContext::Instance();
    SceneObject* fromScene = SceneObject::Create("From the scene");
    fromScene->SetActive(false); // what it needs to live is not there yet
    auto* gacha = fromScene->AddComponent<GachaManager>();
    game->GachaManager = gacha;

    ASSERT_TRUE(StepUntil([] { return GameContext::Initialised(); }));
    GameContext::Initialise();
    Step();
    constexpr const char* Steps[] = {"CreateBalancingManager",
                                     "CreateCurrencyHandler",
                                     "CreateNUFManager",
                                     "CreateLoadingScreenTipManager",
                                     "CreatePlayerProfile",
                                     "CreateUIManager",
                                     "CreateEventSystem",
                                     "CreateMiddlewareAudio",
                                     "CreateDeviceQualityManager",
                                     "CreateGraphicsManager",
                                     "CreateSocialManager",
                                     "CreateOnlineServiceManager",
                                     "CreateEventManager",
                                     "CreateInMenuAudio",
                                     "CreateSpritesDefinitionManager",
                                     "CreateStaticBackgroundRenderManager",
                                     "CreateGachaManager",
                                     "CreateAnalytics",
                                     "CreateMasterColourList",
                                     "CreateRewardsManager",
                                     "CreateNotificationsManager",
                                     "SystemsInitialised"};
    std::vector<std::string> expected;
    for (const char* step : Steps)
        expected.push_back("LoadStep: " + std::string(step));
    EXPECT_THAT(Lines("ScreenHistory"), ElementsAreArray(expected));
    EXPECT_THAT(Lines("Analytics"),
                ElementsAre("SessionTracking", "Init AssetBundles", "BalancingManager", "CurrencyHandler", "NUFManager",
                            "LoadingScreenTipManager", "PlayerProfile", "UIManager", "EventSystem",
                            "AudioMiddlewareManager", "DeviceQualityManager", "GraphicsManager", "SocialManager",
                            "OnlineServiceManager", "SurvivalEventManager", "InMenuAudio", "SpritesDefinitionManager",
                            "StaticBackgroundRenderManager", "GachaManager", "Analytics"));
    EXPECT_THAT(m_errors, ElementsAre());

    EXPECT_EQ(game->GachaManager, gacha) << "what a scene has brought stays";
    EXPECT_FALSE(game->BalancingManager->WeaponDefinitions().empty());
    EXPECT_TRUE(game->MasterColourList);
    EXPECT_TRUE(game->PlayerProfile);
}

TEST_F(BootTest, KeepsOnlyTheBundlesThatThePhaseNeeds)
{
    ASSERT_TRUE(StepUntil([] { return GameContext::Initialised() && UI().CurrentFlowID() == "Hub"; }));
    const engine::Ref<GameContext> game = GameContext::Instance();
    const auto enter = [&](const std::string& phase) {
        for (const bool unload : {true, false})
        {
            const engine::RoutineHandle change = game->StartRoutine(game->LoadBundlesForPhase(phase, unload));
            StepUntil([&] { return !change.Running(); });
        }
        const AssetBundleManager& bundles = *AssetBundleManager::Instance();
        return std::string(bundles.GetLoadedAssetBundle("menu_ui") ? "menu " : "") +
               (bundles.GetLoadedAssetBundle("level_zombies") ? "level " : "") +
               (bundles.GetLoadedAssetBundle("definitions") ? "all" : "");
    };
    EXPECT_EQ(enter("Boot"), "menu all");
    EXPECT_EQ(enter("Game"), "level all");
    EXPECT_EQ(enter("Reload"), "level all");
    EXPECT_EQ(enter("Game"), "level all"); // a retry asks again for what it has
    EXPECT_EQ(enter("Menu"), "menu all");
}

TEST_F(BootTest, KnowsEveryBundleThatShips)
{
    ASSERT_TRUE(StepUntil([] { return GameContext::Initialised(); }));
    for (const auto& folder : std::filesystem::directory_iterator(SourceRoot() / "assets"))
    {
        const std::string name = folder.path().filename().string();
        const bool isListed = folder.is_directory() && name != "resources" && name != "assetbundlemanager";
        EXPECT_EQ(AssetBundleManager::Instance()->IsAssetBundleValid(name), isListed) << name;
    }
}

TEST_F(BootTest, TellsOnceThatSavingFailsButNotInTheRun)
{
    using Brenzo::Core::Storage::File;
    const auto isTold = [] { return engine::FindByName("Alert(Clone)") != nullptr; };
    const auto earn = [&](int coins) {
        Profile().SetValue("SoftCurrency", coins);
        Profile().Flush();
        Step(10);
    };
    WaitForScreen("Hub");
    EnterRun("Level01");
    File::s_onOperation = [](File::Operation, const std::string&) { throw Brenzo::Core::Storage::FileError("full"); };
    earn(5);
    EXPECT_FALSE(isTold());

    LeaveRun();
    ASSERT_TRUE(StepUntil(isTold));
    EXPECT_THAT(TextOf("Alert(Clone)/Message"), testing::EndsWith("full"));
    Click("Alert(Clone)/First");
    earn(6);
    EXPECT_FALSE(isTold());
}

/// The same with a bundle missing.
class DamagedBootTest : public BootTest
{
protected:
    DamagedBootTest() : BootTest(DamagedContent()) {}

private:
    static std::filesystem::path DamagedContent()
    {
        using std::filesystem::copy_options;
        const std::filesystem::path content = ScratchFolder() / "damaged";
        std::filesystem::copy(BuildRoot() / "content", content,
                              copy_options::recursive | copy_options::create_hard_links);
        std::filesystem::remove(content / "AssetBundles/definitions");
        return content;
    }
};

TEST_F(DamagedBootTest, TellsThePlayerAndGoesNoFurther)
{
    EXPECT_TRUE(StepUntil([] { return engine::FindByName("Alert(Clone)") != nullptr; }));
    EXPECT_FALSE(GameContext::Initialised());
    EXPECT_THAT(m_errors, Contains(AllOf(HasSubstr("The game cannot start"), HasSubstr("missing or damaged"))));
}

} // namespace
