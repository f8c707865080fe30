/*
 * Keeps the single GameContext, starts the game on it and exchanges asset bundles between menus
 * and levels. Initialise finds or makes the tagged object and starts InitSystems, which lets
 * GameBoot fill the places, waits for any word about the save and hands over to the interface. The
 * state moves from None through Initialising to Initialised, and stays at Initialising when the
 * boot fails. The phase methods work on the scopes that GameBoot has filled, so they are of use
 * only after its OpenBundles.
 */
#include "game/GameContext.h"

#include "content/AssetNames.h"
#include "content/bundles/AssetBundleManager.h"
#include "core/platform/Platform.h"
#include "core/storage/File.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/picture/ShaderSet.h"
#include "game/GameBoot.h"
#include "game/Templates.h"
#include "game/TroubleAlerts.h"
#include "game/world/Tags.h"
#include "presentation/sound/AudioManager.h"
#include "presentation/sound/AudioMiddlewareManager.h"
#include "telemetry/CrashTracking.h"
#include "telemetry/log/BrenzoLog.h"
#include "ui/ScreenNames.h"
#include "ui/UIManager.h"
#include "ui/loading/LoadingBarContext.h"

#include <utility>

using State = AssetBundlePreloadScope::State;

engine::Ref<GameContext> GameContext::s_instance;

// Defined here because the header only declares LoadingBarContext, and the unique_ptr needs the
// complete type to destroy it.
GameContext::GameContext() = default;
GameContext::~GameContext() = default;

engine::Ref<GameContext> GameContext::Instance()
{
    if (s_instance)
        return s_instance;
    if (engine::SceneObject* object = engine::FindByTag(Constants::TagGameContext))
    {
        GameContext* context = object->GetComponent<GameContext>();
        s_instance = context ? context : object->AddComponent<GameContext>();
    }
    return s_instance;
}

void GameContext::Initialise()
{
    if (!Instance())
    {
        engine::SceneObject* object = engine::SceneObject::Create("GameContext");
        // The tag has to be set before Instance is called again below, since that is how the new
        // object is found.
        object->SetTag(Constants::TagGameContext);
        object->AddComponent<GameContext>();
    }
    GameContext& game = *Instance();
    // Later calls do nothing, whether the boot is running, done or failed: a failed one never
    // returns to None.
    if (game.m_initState == InitState::None)
        game.StartRoutine(game.InitSystems());
}

bool GameContext::Initialised()
{
    return Exists() && s_instance->m_initState == InitState::Initialised;
}

bool GameContext::IsAndroidPC()
{
    static const bool isAndroidPC = platform::Platform::Current().HasSystemFeature("org.chromium.arc");
    return isAndroidPC;
}

void GameContext::OnCreate()
{
    // The leading colons name the type; without them the member of the same name would be found.
    LoadingBarContext = std::make_unique<::LoadingBarContext>();
    BrenzoLog = GetObject()->GetOrAddComponent<::BrenzoLog>();
}

void GameContext::OnStart()
{
    engine::SurviveSceneLoads(GetObject());
}

engine::Routine GameContext::InitSystems()
{
    m_initState = InitState::Initialising;
    try
    {
        GameBoot boot(*this);
        co_await boot.Run();
        // Awaited before the state changes, so the interface starts only once this is over.
        co_await TroubleAlerts::Instance().TellOfSave();
        m_initState = InitState::Initialised;
        UIManager->StartRoutine(UIManager->StartUIFlow());
    }
    catch (const Brenzo::Core::Storage::FileError& error)
    {
        // This handler stands before the general one, as handlers are tried in order; trouble with
        // the save gets its own message instead of the one about damaged files.
        TroubleAlerts::Instance().EndForUnreadableSave(error.what());
    }
    catch (const std::exception& error)
    {
        engine::Log::CurrentException("The game cannot start, " + base::EnumToText(CrashTracking::LastStep()));
        TroubleAlerts::Instance().EndForDamagedFiles(error.what());
    }
}

engine::Routine GameContext::ReloadMiddlewareAudio()
{
    engine::SceneObject* audio = nullptr;
    co_await InstantiateFromBundle(Constants::AudioAssetBundle, "Audio", audio);
    engine::SurviveSceneLoads(audio);
    AudioMiddlewareManager = PartOf<::AudioMiddlewareManager>(*audio);
    AudioManager = PartOf<::AudioManager>(*audio);
}

engine::Routine GameContext::LoadBundlesForPhase(std::string newPhase, bool unload)
{
    const bool isMenu = newPhase == Constants::MenuPhaseName;
    if (!isMenu && newPhase != Constants::GamePhaseName)
        co_return;
    // A change from menus to level takes two calls with the game phase: with unload true the menu
    // bundles go, with unload false the level bundles come. A scope that is not loaded is left
    // alone by the first call.
    AssetBundlePreloadScope& needed = isMenu ? m_menuAssetBundlePreloadScope : m_levelAssetBundlePreloadScope;
    AssetBundlePreloadScope& other = isMenu ? m_levelAssetBundlePreloadScope : m_menuAssetBundlePreloadScope;
    if (unload)
    {
        if (other.ScopeState() == State::Loaded)
            other.UnloadAssetBundles();
        co_return;
    }
    // The exchange returns the old flag and sets it, so the first menu visit warms the shaders and
    // later ones do not. Entering a level leaves the flag untouched.
    if (isMenu && !std::exchange(m_menuShadersWarm, true))
        WarmMenuShaders();
    // A retry enters the phase that it never quite left; loading again would leave a reference behind.
    if (needed.ScopeState() != State::Loaded)
        co_await needed.LoadAssetBundles();
}

std::string GameContext::MissingBundleOfPhase(std::string_view phase) const
{
    if (phase == Constants::MenuPhaseName)
        return m_menuAssetBundlePreloadScope.MissingBundle();
    return phase == Constants::GamePhaseName ? m_levelAssetBundlePreloadScope.MissingBundle() : std::string();
}

/// Once for all visits to the menus: they appear without a stutter.
void GameContext::WarmMenuShaders()
{
    const AssetBundleManager& bundles = *AssetBundleManager::Instance();
    // A missing shader set is no error; the warming is skipped and not tried again.
    if (auto* shaders = bundles.LoadAsset<engine::ShaderSet>(Constants::MenuShaderVariants))
        shaders->WarmUp();
}
