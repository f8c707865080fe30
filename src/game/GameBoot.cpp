/*
 * Builds the long-lived parts of the game in one routine and puts them into their places in
 * GameContext. Run opens the asset bundles first, because later steps instantiate objects from the
 * definitions and audio bundles, and then awaits one group of parts at a time. The template
 * helpers share a pattern: skip a filled place, make the object, store its part, keep the object
 * through scene loads. Failures leave Run as exceptions, and GameContext::InitSystems turns them
 * into a message for the player, using the last step given to CrashTracking for the log.
 */
#include "game/GameBoot.h"

#include "content/AssetNames.h"
#include "content/CharacterDataManager.h"
#include "content/Definitions.h"
#include "content/GameBalanceCatalogue.h"
#include "content/GameBalancingManager.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/colours/MasterColourList.h"
#include "content/sprites/SpritesDefinitionManager.h"
#include "core/storage/KeyValueStorage.h"
#include "engine/assets/Assets.h"
#include "engine/controls/EventSystem.h"
#include "engine/objects/Objects.h"
#include "game/GameContext.h"
#include "game/Templates.h"
#include "graphics/quality/DeviceQualityManager.h"
#include "graphics/quality/GraphicsManager.h"
#include "liveops/events/SurvivalEventManager.h"
#include "online/OnlineServiceManager.h"
#include "online/RemoteConsentPopupOverride.h"
#include "online/RemoteDailyCarnageOverride.h"
#include "online/RemoteDailyResultsBonusOverride.h"
#include "online/RemoteKeyValueConfig.h"
#include "online/RemoteSpotlightOverride.h"
#include "online/RemoteStaticBackgroundController.h"
#include "online/WWWRequestErrorHandler.h"
#include "platform/GameReloadHelper.h"
#include "platform/MultiProfileManager.h"
#include "platform/NotificationsManager.h"
#include "platform/SocialManager.h"
#include "player/GamepadManager.h"
#include "presentation/sound/InMenuAudio.h"
#include "profile/PlayerProfile.h"
#include "profile/money/CurrencyHandler.h"
#include "profile/prizes/GachaManager.h"
#include "profile/prizes/RewardsManager.h"
#include "profile/skins/WeaponSkinsManager.h"
#include "telemetry/Analytics.h"
#include "telemetry/CrashTracking.h"
#include "telemetry/SessionTracking.h"
#include "telemetry/Tracking.h"
#include "text/LanguageGlobalFontSwitcher.h"
#include "text/LocalisedAssetManager.h"
#include "tutorial/NUFManager.h"
#include "ui/DeepLinkHelper.h"
#include "ui/UIManager.h"
#include "ui/background/StaticBackgroundRenderManager.h"
#include "ui/loading/LoadingScreenTipManager.h"

using engine::Ref;
using engine::Routine;
using engine::SceneObject;

namespace
{

// Loaded and checked during the boot. The definitions bundle has to be among them, since
// FromDefinitions and CreateBalancing read from it, and so does the audio bundle, which
// GameContext::ReloadMiddlewareAudio uses.
constexpr const char* GlobalBundles[] = {Constants::AudioAssetBundle,      Constants::ShaderAssetBundle,
                                         Constants::CommonAssetBundle,     Constants::WeaponsAssetBundle,
                                         Constants::CompanionsAssetBundle, Constants::UIAssetBundle,
                                         Constants::DefinitionsAssetBundle};
// Only registered during the boot. GameContext::LoadBundlesForPhase loads these on entering the
// menus and can drop them again for a level.
constexpr const char* MenuBundles[] = {Constants::MenuWeaponsAssetBundle, Constants::MenuCompanionsAssetBundle,
                                       Constants::MenuUIAssetBundle};
constexpr const char* LevelBundles[] = {Constants::LevelAudioAssetBundle,      Constants::LevelEnvironmentAssetBundle,
                                        Constants::LevelWeaponsAssetBundle,    Constants::LevelPropsAssetBundle,
                                        Constants::LevelCompanionsAssetBundle, Constants::LevelZombiesAssetBundle,
                                        Constants::LevelCutscenesAssetBundle,  Constants::LevelDefinitionsAssetBundle};

} // namespace

// For parts that need no template: a fresh object carrying just this component.
template <typename Part>
void GameBoot::Create(Ref<Part>& part, const std::string& name)
{
    // Without this test, a part that came with the scene would get a double, and the place would
    // point to the new one.
    if (part)
        return;
    part = SceneObject::Create(name)->AddComponent<Part>();
    engine::SurviveSceneLoads(part->GetObject());
}

// The path is taken by value, so that the coroutine's own frame holds the text while it is
// suspended.
template <typename Part>
Routine GameBoot::FromResources(Ref<Part>& part, std::string path)
{
    if (part)
        co_return;
    // Filled in through a reference during the await. It lives in the coroutine's frame, so the
    // reference stays valid across the suspension.
    SceneObject* object = nullptr;
    co_await InstantiateFromResources(path, object);
    part = PartOf<Part>(*object);
    engine::SurviveSceneLoads(object);
}

// Works like FromResources, but needs the definitions bundle, so it may run only after OpenBundles
// has finished.
template <typename Part>
Routine GameBoot::FromDefinitions(Ref<Part>& part, std::string name)
{
    if (part)
        co_return;
    SceneObject* object = nullptr;
    co_await InstantiateFromBundle(Constants::DefinitionsAssetBundle, name, object);
    part = PartOf<Part>(*object);
    engine::SurviveSceneLoads(object);
}

Routine GameBoot::Run()
{
    SessionTracking::Instance()->Boot();
    m_timer.LogProgress("SessionTracking");
    co_await OpenBundles();
    m_timer.LogProgress("Init AssetBundles");

    co_await CreatePlayer();
    co_await CreateInterface();
    co_await CreatePicture();
    co_await CreateServices();
    co_await CreateMenus();
    co_await CreateLateParts();

    // Nothing in the boot assigns this place; Tracking has to put itself there when one of the
    // templates above is instantiated. The test turns its absence into an error that ends the
    // boot, before the place is dereferenced.
    if (!m_game.Tracking)
        throw base::Error("no template has brought Tracking");
    // These three wait until all groups have run, though two of them were created early on, so
    // that their initialisation can find the other parts through GameContext.
    m_game.Tracking->Initialise();
    m_game.LoadingScreenTipManager->Initialise();
    m_game.NUFManager->Initialise();
    CrashTracking::LogStep(LoadStep::SystemsInitialised);
}

Routine GameBoot::OpenBundles()
{
    const auto manager = AssetBundleManager::Initialise();
    co_await manager;
    // Without the list no bundle can be found, so the boot ends before it asks for the first one.
    if (!manager->Data())
        throw base::Error("the list of asset bundles cannot be read");
    for (const char* bundle : GlobalBundles)
        m_game.m_globalAssetBundlePreloadScope.AddAssetBundle(bundle);
    co_await m_game.m_globalAssetBundlePreloadScope.LoadAssetBundles();
    // Loading is followed by a question for the result: an empty name means that all bundles have
    // come, any other is the one to report.
    if (const std::string missing = m_game.m_globalAssetBundlePreloadScope.MissingBundle(); !missing.empty())
        throw base::Error("the bundle " + missing + " is missing or damaged");
    // The menu and level scopes are filled here but not loaded, which keeps their bundles out of
    // memory until a phase asks for them.
    for (const char* bundle : MenuBundles)
        m_game.m_menuAssetBundlePreloadScope.AddAssetBundle(bundle);
    for (const char* bundle : LevelBundles)
        m_game.m_levelAssetBundlePreloadScope.AddAssetBundle(bundle);
}

/// What the player has, and how the game judges it.
Routine GameBoot::CreatePlayer()
{
    // Throughout the boot the step is logged before the work and the time after it. An exception
    // therefore finds the name of the part that was being made, and the timer covers the finished
    // part.
    CrashTracking::LogStep(LoadStep::CreateBalancingManager);
    co_await CreateBalancing();
    m_timer.LogProgress("BalancingManager");

    CrashTracking::LogStep(LoadStep::CreateCurrencyHandler);
    Create(m_game.CurrencyHandler, "CurrencyHandler");
    m_timer.LogProgress("CurrencyHandler");

    CrashTracking::LogStep(LoadStep::CreateNUFManager);
    co_await FromResources(m_game.NUFManager, "Prefabs/NUFManager");
    m_timer.LogProgress("NUFManager");

    CrashTracking::LogStep(LoadStep::CreateLoadingScreenTipManager);
    co_await FromResources(m_game.LoadingScreenTipManager, "Prefabs/LoadingScreenTipManager");
    m_timer.LogProgress("LoadingScreenTipManager");

    CrashTracking::LogStep(LoadStep::CreatePlayerProfile);
    CreateProfile();
    m_timer.LogProgress("PlayerProfile");
}

void GameBoot::CreateProfile()
{
    // Tested before the storage and the profile are touched, so missing definitions are reported
    // as such and not as trouble with the save.
    if (!Utils::GetStoryChaptersDefinition())
        throw base::Error("there is no story in definitions");
    Brenzo::Core::Storage::KeyValueStorage::Instance(); // here its errors end the boot; in a component they would not
    Create(m_game.PlayerProfile, "PlayerProfile");
    // Asked directly after Create, with no await between, so the profile has to finish loading
    // while its component is being created. A profile that was already in place must pass the same
    // test.
    if (!m_game.PlayerProfile->IsLoaded())
        throw base::Error("the profile cannot be loaded");
    if (MultiProfileManager::Exists())
        GameReloadHelper::LoadLanguage();
}

Routine GameBoot::CreateBalancing()
{
    // A manager that is already there keeps the configuration it has; the catalogue is neither
    // loaded nor applied again.
    if (m_game.BalancingManager)
        co_return;
    Create(m_game.BalancingManager, "BalancingManager");
    const auto load = AssetBundleManager::Instance()->LoadAssetAsync(
        Constants::DefinitionsAssetBundle, "GameBalancingData", {}, GameBalanceCatalogue::StaticType());
    // The request itself can be empty. That case and an asset that is absent or of another type
    // both end as a null catalogue, so one test below covers them.
    if (load)
        co_await load;
    const auto* catalogue = load ? load->GetAsset<GameBalanceCatalogue>() : nullptr;
    if (!catalogue)
        throw base::Error("there is no GameBalancingData in definitions");
    m_game.BalancingManager->ApplyNewConfig(*catalogue);
}

Routine GameBoot::CreateInterface()
{
    CrashTracking::LogStep(LoadStep::CreateUIManager);
    Create(m_game.UIManager, "UIManager");
    // Create may have kept a UIManager from the scene that already has this helper; asking first
    // avoids a second one.
    m_game.UIManager->GetObject()->GetOrAddComponent<DeepLinkHelper>();
    m_timer.LogProgress("UIManager");

    CrashTracking::LogStep(LoadStep::CreateEventSystem);
    co_await FromResources(m_game.EventSystem, "Prefabs/EventSystem");
    m_timer.LogProgress("EventSystem");

    CrashTracking::LogStep(LoadStep::CreateMiddlewareAudio);
    // ReloadMiddlewareAudio replaces what is in its places without looking, so the test for an
    // empty place has to be here.
    if (!m_game.AudioMiddlewareManager)
        co_await m_game.ReloadMiddlewareAudio();
    m_timer.LogProgress("AudioMiddlewareManager");
}

Routine GameBoot::CreatePicture()
{
    CrashTracking::LogStep(LoadStep::CreateDeviceQualityManager);
    // The test encloses both calls. Create alone would skip a filled place, but Initialise would
    // then run again on a manager that came from elsewhere.
    if (!m_game.DeviceQualityManager)
    {
        Create(m_game.DeviceQualityManager, "DeviceQualityManager");
        m_game.DeviceQualityManager->Initialise();
    }
    m_timer.LogProgress("DeviceQualityManager");

    CrashTracking::LogStep(LoadStep::CreateGraphicsManager);
    co_await FromDefinitions(m_game.GraphicsManager, "GraphicsManager");
    m_timer.LogProgress("GraphicsManager");
}

Routine GameBoot::CreateServices()
{
    CrashTracking::LogStep(LoadStep::CreateSocialManager);
    co_await FromResources(m_game.SocialManager, "Prefabs/SocialManager");
    m_timer.LogProgress("SocialManager");

    CrashTracking::LogStep(LoadStep::CreateOnlineServiceManager);
    // This one place stands for all the parts of the online template: when it is filled, none of
    // the others is looked at.
    if (!m_game.OnlineServiceManager)
        co_await CreateOnlineServices();
    m_timer.LogProgress("OnlineServiceManager");

    CrashTracking::LogStep(LoadStep::CreateEventManager);
    co_await FromDefinitions(m_game.SurvivalEventManager, "SurvivalEventManager");
    m_timer.LogProgress("SurvivalEventManager");
}

// One template carries seven parts, so it is instantiated once and its places are filled from the
// same object. Keeping that object through scene loads keeps them all.
Routine GameBoot::CreateOnlineServices()
{
    SceneObject* services = nullptr;
    co_await InstantiateFromResources("Online/OnlineServices", services);
    engine::SurviveSceneLoads(services);
    // The type of the part is deduced from the place, so a line below cannot ask for one type and
    // store another. A filled place is overwritten.
    const auto take = [services]<typename Part>(Ref<Part>& part) { part = PartOf<Part>(*services); };
    take(m_game.OnlineServiceManager);
    take(m_game.RemoteKeyValueConfig);
    take(m_game.RemoteDailyCarnageOverride);
    take(m_game.RemoteStaticBackgroundController);
    take(m_game.RemoteDailyResultsBonusOverride);
    take(m_game.RemoteSpotlightOverride);
    take(m_game.RemoteConsentPopupOverride);
    // Added in code and given no place in GameContext; it lives as long as the object of the
    // services.
    services->AddComponent<WWWRequestErrorHandler>();
}

Routine GameBoot::CreateMenus()
{
    CrashTracking::LogStep(LoadStep::CreateInMenuAudio);
    Create(m_game.InMenuAudio, "InMenuAudio");
    m_timer.LogProgress("InMenuAudio");

    CrashTracking::LogStep(LoadStep::CreateSpritesDefinitionManager);
    Create(m_game.SpritesDefinitionManager, "SpritesDefinitionManager");
    m_timer.LogProgress("SpritesDefinitionManager");

    CrashTracking::LogStep(LoadStep::CreateStaticBackgroundRenderManager);
    Create(m_game.StaticBackgroundRenderManager, "StaticBackgroundRenderManager");
    m_timer.LogProgress("StaticBackgroundRenderManager");

    CrashTracking::LogStep(LoadStep::CreateGachaManager);
    Create(m_game.GachaManager, "GachaManager");
    m_timer.LogProgress("GachaManager");

    CrashTracking::LogStep(LoadStep::CreateAnalytics);
    co_await FromResources(m_game.Analytics, "Prefabs/Analytics");
    m_timer.LogProgress("Analytics");
}

Routine GameBoot::CreateLateParts()
{
    CrashTracking::LogStep(LoadStep::CreateMasterColourList);
    // Unlike the parts around it this is an asset and not a scene object, so it needs no call to
    // survive scene loads.
    if (!m_game.MasterColourList)
        co_await LoadColours();

    CrashTracking::LogStep(LoadStep::CreateRewardsManager);
    Create(m_game.RewardsManager, "RewardsManager");

    CrashTracking::LogStep(LoadStep::CreateNotificationsManager);
    co_await FromResources(m_game.NotificationsManager, "Prefabs/NotificationsManager");

    // No further step is logged here, so a failure in one of the remaining parts is reported under
    // CreateNotificationsManager.
    co_await FromDefinitions(m_game.LocalisedAssetManager, "LocalisedAssetManager");
    Create(m_game.CharacterDataManager, "CharacterDataManager");
    Create(m_game.WeaponSkinsManager, "WeaponSkinsManager");
    co_await FromResources(m_game.GamepadManager, "Prefabs/GamepadManager");
    Create(m_game.LanguageGlobalFontSwitcher, "LanguageGlobalFontSwitcher");
}

/// The game can be played without them.
Routine GameBoot::LoadColours()
{
    const auto load = engine::Resources::LoadAsync("MasterColourList", engine::Object::StaticType());
    co_await load;
    // The result is not tested as in CreateBalancing: an empty one leaves the place empty and the
    // boot goes on, so users of the colours have to check for them.
    m_game.MasterColourList = load->Result<MasterColourList>();
}
