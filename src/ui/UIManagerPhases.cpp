/*
 * Takes the interface from one phase of the game to the next. ChangePhase is the spine: it unloads
 * the old scenes, exchanges the bundles, loads the new scenes, enters the target screen and
 * uncovers it, raising an event at the start, after the unloading and at the end. StartUIFlow,
 * Reload and LeaveDamagedLevel all lead into it. A non-empty m_newPhase marks a change under way
 * and makes the next one wait. The loading screen outlives the unloading and covers the gap, while
 * the loading bar is driven from the individual steps.
 */
#include "content/AssetNames.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/bundles/BundledObject.h"
#include "engine/assets/Assets.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/scenes/Scene.h"
#include "game/GameContext.h"
#include "game/TroubleAlerts.h"
#include "game/WorldManager.h"
#include "game/world/Tags.h"
#include "online/OnlineServiceManager.h"
#include "platform/profiles/CorvaneButtonDisplayManager.h"
#include "presentation/sound/AudioManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "telemetry/CrashTracking.h"
#include "telemetry/ScreenHistory.h"
#include "telemetry/SessionTracking.h"
#include "ui/DeepLinkHelper.h"
#include "ui/ScreenNames.h"
#include "ui/UICamera.h"
#include "ui/UIFlowNodes.h"
#include "ui/UIManager.h"
#include "ui/UIPopup.h"
#include "ui/background/UIBackground.h"
#include "ui/loading/LoadingBarContext.h"
#include "ui/loading/LoadingBarInstance.h"
#include "ui/loading/LoadingScreen.h"
#include "ui/loading/LoadingScreenTipManager.h"
#include "ui/tabbar/FrameScreen.h"
#include "ui/transitions/Transitions.h"

using engine::SceneObject;

namespace
{

constexpr const char* LoadingText = "LOADING_UI";
constexpr float BarStep = 0.5f; // seconds in which the bar reaches its next mark

LoadingBarContext& Bar()
{
    return *GameContext::Instance()->LoadingBarContext;
}

/// An error ends the work, but not that of whoever waits for it.
engine::Routine Safely(engine::Routine work)
{
    try
    {
        co_await std::move(work);
    }
    catch (...)
    {
        // Logged and swallowed: the awaiting routine goes on as if the work had ended, so it must
        // check for itself whether it got what it needs.
        engine::Log::CurrentException("UIManager");
    }
}

} // namespace

engine::Routine UIManager::StartUIFlow()
{
    CorvaneButtonDisplayManager::Instance()->Initialise();
    // Phase changes unload the scenes, and the manager that runs them must not go with them.
    engine::SurviveSceneLoads(GetObject());
    m_deepLinkHelper = GetComponent<::DeepLinkHelper>();
    const auto load = AssetBundleManager::Instance()->LoadAssetAsync(Constants::UIAssetBundle, "UIFlowNodes", "",
                                                                     UIFlowNodes::StaticType());
    if (load)
        co_await load;
    m_flowNodes = load ? load->GetAsset<UIFlowNodes>() : nullptr;
    // Covers both a load that never began and a bundle without the asset. No phase is entered
    // then, as everything further on needs the graph.
    if (!m_flowNodes)
    {
        TroubleAlerts::Instance().EndForDamagedFiles("there are no screens: the bundle \"ui\" has no UIFlowNodes");
        co_return;
    }
    ScreenHistory::Instance().Initialise();
    const std::string scene = engine::Scenes::Active().Name();
    const UIFlowNode* node = GetFlowNode(scene);
    // A scene without a node may be that of a popup. Started from a scene "X" that no node shows,
    // the game enters the menu at stage select, and ChangePhase then opens the popup named "X", if
    // there is one.
    if (!node)
        m_pendingBootPopup = scene;
    StartRoutine(node ? ChangePhase(node->m_phase, scene)
                      : ChangePhase(Constants::MenuPhaseName, Constants::StageSelectSceneName));
}

/// Notes which phase is being entered, as long as that takes.
class UIManager::PhaseChange
{
public:
    PhaseChange(UIManager& manager, const std::string& newPhase) : m_manager(&manager)
    {
        // The phase being left decides about booting, not the new one: going from a "Boot" node to
        // the menu sets it, while a change without any current node does not.
        const UIFlowNode* node = manager.CurrentFlowNode();
        manager.m_newPhase = newPhase;
        manager.m_booting = node && node->m_phase == "Boot";
    }
    PhaseChange(const PhaseChange&) = delete;
    PhaseChange& operator=(const PhaseChange&) = delete;
    ~PhaseChange()
    {
        // The routine that holds this object may be destroyed after the manager, hence the weak
        // look before touching it.
        if (!m_manager)
            return;
        // Clearing the name is what lets a waiting ChangePhase begin. As this happens in the
        // destructor, an early return or an error releases it too.
        m_manager->m_newPhase.clear();
        m_manager->m_booting = false;
    }

private:
    engine::Ref<UIManager> m_manager;
};

engine::Routine UIManager::ChangePhase(std::string newPhase, std::string newScene)
{
    CrashTracking::LogMessage("UIManager::ChangePhase(" + newPhase + ", " + newScene + ")");
    // An empty m_newPhase means that no change is under way, so newPhase must never be empty. A
    // routine that is itself part of a change must not await another one: it would wait for its
    // own end.
    co_await engine::Until([this] { return m_newPhase.empty(); }); // one after the other
    // Stands until the routine ends, so listeners of all three events still see IsChangingPhase as
    // true.
    const PhaseChange change(*this, newPhase);
    if (m_booting)
        CrashTracking::LogStep(LoadStep::ScenesLoading);
    OnPhaseChangeBegin.Raise(newPhase, m_booting, newScene);

    if (const auto online = GameContext::Instance()->OnlineServiceManager)
        online->CheckRemoteGameData(); // only here does it replace what the game uses

    // The scenes go first and the references to bundled objects next, so that neither keeps assets
    // in use when the unused ones are unloaded.
    co_await UnloadScenes();
    BundledObject::ClearReferences();
    co_await Safely(GameContext::Instance()->LoadBundlesForPhase(newPhase, true));
    co_await AssetBundleManager::UnloadUnusedAssets();
    OnPhaseChangeScenesUnloaded.Raise(newPhase, m_booting, newScene);
    co_await engine::NextFrame();

    co_await Safely(GameContext::Instance()->LoadBundlesForPhase(newPhase, false));
    // An error while loading bundles was only logged by Safely, so this check decides whether the
    // phase can be entered. If not, the routine ends here and OnPhaseChangeEnd is not raised.
    if (const std::string missing = GameContext::Instance()->MissingBundleOfPhase(newPhase); !missing.empty())
    {
        // Started, not awaited: LeaveDamagedLevel calls ChangePhase, which waits until this change
        // has released m_newPhase.
        if (newPhase == Constants::GamePhaseName)
            StartRoutine(LeaveDamagedLevel());
        else
            TroubleAlerts::Instance().EndForDamagedFiles("the bundle " + missing + " is missing or damaged");
        co_return;
    }
    co_await AddScenes(newPhase);
    co_await OnScenesLoaded(newScene);
    if (newPhase == Constants::MenuPhaseName)
        co_await ReloadAudio();
    if (newPhase != Constants::GamePhaseName) // a level goes on loading
        UncoverScreen();
    // Frame() also does the lookup here, since UnloadScenes dropped the old reference. In a phase
    // without a frame it gives null and nothing is switched.
    if (const UIFlowNode* node = CurrentFlowNode(); node && Frame())
        EnableFrame(node->m_showFrame);
    m_playerHub = GetUIScreen(Constants::HUBSceneName);
    co_await engine::NextFrame();

    const UIFlowNode* node = CurrentFlowNode();
    // The node's own phase is reported, since OnScenesLoaded may have fallen back to stage select
    // and so to another phase than the one asked for.
    OnPhaseChangeEnd.Raise(node ? node->m_phase : newPhase, m_booting, newScene);
    // Taken out of the member, so the popup opens once and not again after the next change. A name
    // that belongs to no popup is passed over.
    if (const std::string popupName = std::exchange(m_pendingBootPopup, {}); !popupName.empty())
        if (const UIPopupDefinition* popup = m_flowNodes->FindPopup(popupName))
            StartRoutine(LaunchPopup(popup));
    if (m_booting)
    {
        SessionTracking::Instance()->BootFinished();
        CrashTracking::LogStep(LoadStep::ScenesLoaded);
    }
}

engine::Routine UIManager::LeaveDamagedLevel()
{
    // The level is left only after the player has been told; the change to the hub then queues
    // behind any change still running.
    co_await TroubleAlerts::Instance().TellOfDamagedLevel();
    PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    profile.PauseProfileWrites(false); // as the run would have
    for (const std::string_view key : {ProfileKeys::RunPrevChapterIndex, ProfileKeys::RunPrevStageChapterIndex})
        profile.ResetValueToDefault(key); // there was no run for the menus to tell of
    co_await ChangePhase(Constants::MenuPhaseName, Constants::HUBSceneName);
}

/// All but the loading screen, which the player sees meanwhile.
engine::Routine UIManager::UnloadScenes()
{
    // The current flow node is left as it is, and AddScenes relies on that to tell a later phase
    // from the first.
    m_currentScreen = {};
    m_background = nullptr;
    m_frame = nullptr;
    CloseAllPopups(true);
    // The screens awaited here are about to go, so nothing should wait for the end of their
    // animations.
    m_outros.clear();
    Bar().SetProgress(0.0f, LoadingText);
    Bar().SetAvailableRange(1.0f, false);
    // Whoever a level that still loads brings along would join the loading screen, and stay there.
    if (const auto& world = GameContext::Instance()->WorldManager; world && !world->m_loaded)
        world->StopAllRoutines();
    // Must come before m_screens is emptied below, or the lookup would find nothing. Making this
    // scene the active one frees the old active scene for unloading, and AddScenes later picks it
    // up as the active scene.
    if (const UIScreen* loading = GetUIScreen(Constants::LoadingSceneName))
    {
        engine::Scenes::SetActive(*loading->GetObject()->Scene());
        loading->GetObject()->SetActive(true);
    }

    ++m_phaseNumber;
    // Otherwise LoadScene would take a load of the old phase for one already on its way and not
    // start it anew.
    m_currentlyLoadingScenes.clear();
    // The lists are emptied before the first wait, so lookups made during the unloading no longer
    // find the old screens and popups. The local copies drive the work from here on.
    const PopupStackList popups = std::exchange(m_popups, {});
    const std::vector<UIScreenObject> screens = std::exchange(m_screens, {});
    // The loading screen is counted though it stays: with two popups and three screens, one of
    // them the loading screen, the marks are 0.2, 0.4, 0.6 and 0.8. If both lists are empty the
    // total is 0, but then unload is never called and nothing is divided by it.
    const auto total = static_cast<float>(popups.size() + screens.size());
    int unloaded = 0;
    const auto unload = [&](const engine::Component& screen) {
        Bar().TweenToProgress(static_cast<float>(++unloaded) / total, BarStep, "");
        return engine::Scenes::Unload(*screen.GetObject()->Scene());
    };
    // They go one after the other, and each may be at work with what goes before it.
    for (const UIScreenObject& screen : screens)
        if (screen.Screen && screen.SceneName != Constants::LoadingSceneName)
        {
            // All screens are silenced before the first unload, not each just before its own,
            // because the others keep running during the waits.
            screen.Screen->StopAllRoutines();
            screen.Screen->SetEnabled(false);
        }
    for (const auto& popup : popups)
        if (popup->Popup)
            co_await unload(*popup->Popup);
    for (const UIScreenObject& screen : screens)
        if (screen.Screen && screen.SceneName != Constants::LoadingSceneName)
            co_await unload(*screen.Screen);
    // The camera was made to survive scene loads, so no unload takes it along. It is destroyed
    // from its root, and CreateUICamera makes a new one for the menu.
    if (m_uiCamera)
        engine::Destroy(m_uiCamera->GetObject()->Root());
    m_uiCamera = nullptr;
    m_uiCameraComponent = nullptr;
    m_uiPopupCamera = nullptr;
    co_await engine::NextFrame();
}

engine::Routine UIManager::AddScenes(std::string phase)
{
    if (phase == Constants::MenuPhaseName)
        CreateUICamera();

    engine::Scene& active = engine::Scenes::Active();
    // At the game's start this is the scene it was started in. After an unloading it is that of
    // the loading screen, which was dropped from m_screens and has to be entered there again.
    co_await AddUIScreen(&active, true);
    for (const UIPopupDefinition& popup : m_flowNodes->m_popups)
        if (popup.m_sceneName == active.Name())
            AddUIPopup(active, popup);

    // A new player goes straight into a run, if the tutorial wants it.
    const bool loadsOthers =
        CurrentFlowNode() || GameContext::Instance()->PlayerProfile->GetValue(ProfileKeys::NUFStep).ToInt32() > 0;
    // After the first phase a current node is there and the left side of loadsOthers holds. At the
    // start the profile decides: step 0 loads just the active scene and the loading screen, step 1
    // or more the rest as well.
    if (loadsOthers && (phase == Constants::MenuPhaseName || phase == Constants::GamePhaseName))
        Bar().ShowLoadingBar(true);
    Bar().SetProgress(0.0f, LoadingText);
    Bar().SetAvailableRange(1.0f, true);
    if (loadsOthers && phase == Constants::MenuPhaseName)
        co_await AddMenuScenes();
    // Skipped when the loading screen was the active scene and is thus registered already.
    if (!GetUIScreen(Constants::LoadingSceneName))
        co_await LoadScene(Constants::LoadingSceneName, nullptr);
    if (loadsOthers)
        co_await AddInputShield();
}

engine::Routine UIManager::AddMenuScenes()
{
    // Nodes and popups without the flag are not loaded in advance. The loads run one after the
    // other, and the order of the graph becomes the order in m_screens.
    for (const UIFlowNode& node : m_flowNodes->m_flowNodes)
        if (node.m_phase == Constants::MenuPhaseName && node.m_loadOnPhaseChange)
            co_await LoadScene(node.m_sceneName, nullptr);
    for (const UIPopupDefinition& popup : m_flowNodes->m_popups)
        if (popup.m_phase == Constants::MenuPhaseName && popup.m_loadOnPhaseChange)
            co_await LoadScene(popup.m_sceneName, &popup);
    // Each mark is set before the load it stands for, so the bar is moving while the scene loads.
    // The scenes loaded in advance above have no marks of their own.
    Bar().TweenToProgress(0.33f, BarStep, "");
    co_await LoadScene(Constants::FrameSceneName, nullptr);
    Bar().TweenToProgress(0.66f, BarStep, "");
    co_await LoadScene(Constants::UIBackgroundSceneName, nullptr);
    Bar().TweenToProgress(1.0f, BarStep, "");
    co_await LoadScene(Constants::IngameNotificationScreenName, nullptr);
    // Notifications are shown beside the screens and not entered as one, so the object is switched
    // on by hand.
    if (const UIScreen* notifications = GetUIScreen(Constants::IngameNotificationScreenName))
        notifications->GetObject()->SetActive(true);
}

engine::Routine UIManager::AddInputShield()
{
    engine::Log::Plain("UIManager: InputShield - before load");
    co_await LoadScene("InputShield", nullptr);
    engine::Log::Plain("UIManager: InputShield - after load, before find");
    const UIScreen* screen = GetUIScreen("InputShield");
    // A failed load leaves null here and not the shield of the phase before; users of
    // m_inputShield have to check it.
    m_inputShield = screen ? screen->GetComponent<InputShieldScreen>() : nullptr;
    engine::Log::Plain("UIManager: InputShield - after find");
    if (m_inputShield)
        m_inputShield->GetObject()->SetActive(true);
}

void UIManager::CreateUICamera()
{
    const auto* original = engine::Resources::Load<SceneObject>("Prefabs/UICamera");
    // Without the prefab the three camera references stay null, as UnloadScenes left them.
    if (!original)
        return;
    SceneObject* object = engine::Instantiate(*original);
    engine::SurviveSceneLoads(object);
    m_uiCamera = object->GetComponent<engine::Camera>();
    m_uiCameraComponent = object->GetComponent<::UICamera>();
    if (const SceneObject* popupCamera = object->FindBelowByTag(Constants::TagUIPopupCamera))
        m_uiPopupCamera = popupCamera->GetComponent<engine::Camera>();
}

engine::Routine UIManager::OnScenesLoaded(std::string targetScene)
{
    if (const UIScreen* screen = GetUIScreen(Constants::UIBackgroundSceneName))
    {
        m_background = screen->GetComponent<::UIBackground>();
        screen->GetObject()->SetActive(true);
    }
    // Stage select serves as refuge twice: here for a target scene without a node, and below for a
    // node whose screen could not be entered.
    UIFlowNode* refuge = GetFlowNode(Constants::StageSelectScreenName);
    UIFlowNode* node = GetFlowNode(targetScene);
    if (!node)
        node = refuge;
    if (!node)
    {
        engine::Log::Error("No screen belongs to the scene " + targetScene + ", and there is no StageSelect");
        co_return;
    }
    // Set before the change runs, so that CurrentFlowNode no longer answers with a node of the old
    // phase meanwhile.
    m_currentFlowNode = node;
    co_await ChangeFlowNode(node, false);
    // UnloadScenes cleared the current screen, so none now means that entering failed. If the node
    // was stage select itself, it is not tried a second time.
    if (!CurrentScreen() && refuge && refuge != node)
        StartRoutine(ChangeFlowNode(refuge, false));
}

/// What plays the sounds of the menus does not survive a run.
engine::Routine UIManager::ReloadAudio()
{
    const auto game = GameContext::Instance();
    if (!game->AudioManager || !game->AudioMiddlewareManager)
        co_return;
    // Destroyed at once and not at some later point, so that the old audio manager is gone before
    // the reload begins.
    engine::DestroyNow(game->AudioManager->GetObject());
    // An error here is logged and the phase change goes on; sound is not worth losing the menu
    // for.
    co_await Safely(game->ReloadMiddlewareAudio());
}

void UIManager::UncoverScreen()
{
    // After booting the loading screen leaves with an animation; on other changes it is switched
    // off at once.
    if (!m_booting)
    {
        Bar().ShowLoadingBar(false);
        EnableLoadingScreen(false, false, false);
    }
    else if (UIScreen* loading = GetUIScreen(Constants::LoadingSceneName))
    {
        Transitions::Outro(*loading, m_currentScreen.SceneName); // at its end it goes
        // Registered as awaited, so that EndForgottenOutros, called in each OnUpdate, can deal
        // with an animation that never reports its end.
        WaitForOutro(*loading);
    }
}

engine::Routine UIManager::Reload(std::string sceneName)
{
    GameContext::Instance()->LoadingScreenTipManager->ForceChangePhase(Constants::MenuPhaseName);
    EnableLoadingScreen(true, false, false);
    CloseAllPopups(false);
    // Read before ChangePhase, since the unloading makes another scene the active one.
    const std::string active = engine::Scenes::Active().Name();
    if (sceneName.empty())
        sceneName = active;
    const UIFlowNode* node = GetFlowNode(sceneName);
    // As in StartUIFlow, the active scene may be that of a popup. ChangePhase gets a scene without
    // a node then, falls back to stage select and opens the popup over it.
    if (!node)
        m_pendingBootPopup = active;
    co_await ChangePhase(node ? node->m_phase : Constants::MenuPhaseName, sceneName);
    // ChangePhase leaves the loading screen up when it enters a level; after a reload it goes in
    // that case too.
    EnableLoadingScreen(false, false, false);
}

void UIManager::EnableLoadingScreen(bool enable, bool showSpinner, bool enableFrame)
{
    const UIScreen* screen = GetUIScreen(Constants::LoadingSceneName);
    // Looked up on each call, as the screen may have been registered anew since the last one.
    m_loadingScreen = screen ? screen->GetComponent<LoadingScreen>() : nullptr;
    if (!m_loadingScreen)
        return;
    // An outro begun by UncoverScreen may still be awaited; its end must not take away a loading
    // screen that has just been switched on again.
    StopWaitingForOutro(*m_loadingScreen);
    m_loadingScreen->GetObject()->SetActive(enable);
    if (enable)
    {
        // Inactive children are searched too, because the bar may be hidden at this moment.
        if (auto* bar = screen->GetObject()->GetComponentInChildren<LoadingBarInstance>(engine::Inactive::Include))
            bar->SetText(LoadingText);
        EnterScreen(*m_loadingScreen);
        EnableFrame(false);
        if (showSpinner)
            m_loadingScreen->ShowSpinner();
    }
    // Comes after the frame was hidden above, so with both flags set the frame ends up visible.
    // False does not hide it but leaves it as it is.
    if (enableFrame)
        EnableFrame(true);
}
