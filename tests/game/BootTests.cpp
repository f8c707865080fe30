#include "app/GameTypes.h"
#include "content/GameBalancingManager.h"
#include "content/bundles/AssetBundleManager.h"
#include "core/log/Log2.h"
#include "core/storage/SaveFolder.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/scenes/Scene.h"
#include "game/GameContext.h"
#include "profile/GachaManager.h"
#include "profile/PlayerProfile.h"
#include "support/Folders.h"

#include <gmock/gmock.h>

#include <optional>

using engine::SceneObject;
using testing::Contains;
using testing::ElementsAre;
using testing::ElementsAreArray;
using testing::HasSubstr;

namespace
{

/// The game as it ships, from its first scene on.
class BootTest : public testing::Test
{
protected:
    BootTest()
    {
        RegisterGameTypes();
        engine::Log::SetEcho(false);
        m_listener = engine::Log::AddListener(engine::Log::Thread::Any, [this](const engine::LogLine& line) {
            (line.type >= engine::LogType::Warning ? m_complaints : m_lines).push_back(line.text);
        });
    }
    ~BootTest() override
    {
        m_engine.reset();
        engine::Log::RemoveListener(m_listener);
    }

    /// The boot scene has come, and the first part is being made.
    void Start(const std::filesystem::path& content = BuildRoot() / "content")
    {
        engine::EngineSettings settings;
        settings.contentFolder = content.string();
        m_engine.emplace(settings);
        engine::Scenes::Load("Scenes/PreBoot");
        EXPECT_TRUE(StepUntil([] { return engine::Scenes::Find("Boot") != nullptr; }));
        GameContext::Initialise();
    }
    bool StepUntil(const std::function<bool()>& isOver)
    {
        for (int frame = 0; frame < 2000 && !isOver(); ++frame)
            m_engine->Step(0.02f);
        return isOver();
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

    Brenzo::Core::Storage::SaveFolder m_save;
    std::optional<engine::Engine> m_engine;
    std::vector<std::string> m_lines;
    std::vector<std::string> m_complaints;

private:
    int m_listener = 0;
};

TEST_F(BootTest, MakesAllPartsInTheirOrder)
{
    Start();
    EXPECT_FALSE(GameContext::Initialised());
    GameContext::Initialise(); // as every screen does
    const engine::Ref<GameContext> game = GameContext::Instance();
    auto* gacha = SceneObject::Create("From the scene")->AddComponent<GachaManager>();
    game->GachaManager = gacha;

    ASSERT_TRUE(StepUntil([] { return GameContext::Initialised(); }));
    GameContext::Initialise();
    m_engine->Step(0.02f);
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
    EXPECT_THAT(m_complaints, ElementsAre());

    EXPECT_EQ(game->GachaManager, gacha) << "what a scene has brought stays";
    EXPECT_FALSE(game->BalancingManager->WeaponDefinitions().empty());
    EXPECT_TRUE(game->MasterColourList);
    EXPECT_TRUE(game->PlayerProfile);
}

TEST_F(BootTest, KeepsOnlyTheBundlesThatThePhaseNeeds)
{
    Start();
    ASSERT_TRUE(StepUntil([] { return GameContext::Initialised(); }));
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
    EXPECT_EQ(enter("Boot"), "all");
    EXPECT_EQ(enter("Menu"), "menu all");
    EXPECT_EQ(enter("Game"), "level all");
    EXPECT_EQ(enter("Reload"), "level all");
    EXPECT_EQ(enter("Game"), "level all"); // a retry asks again for what it has
    EXPECT_EQ(enter("Menu"), "menu all");
}

TEST_F(BootTest, TellsThePlayerWhatIsMissingAndGoesNoFurther)
{
    const std::filesystem::path content = ScratchFolder() / "damaged";
    std::filesystem::copy(BuildRoot() / "content", content,
                          std::filesystem::copy_options::recursive | std::filesystem::copy_options::create_hard_links);
    std::filesystem::remove(content / "AssetBundles/definitions");
    Start(content);
    EXPECT_TRUE(StepUntil([] { return engine::FindByName("Alert(Clone)") != nullptr; }));
    EXPECT_FALSE(GameContext::Initialised());
    EXPECT_THAT(m_complaints, Contains(testing::AllOf(HasSubstr("CreateBalancingManager"),
                                                      HasSubstr("GameBalancingData"), HasSubstr("definitions"))));
}

} // namespace
