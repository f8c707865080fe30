#include "content/bundles/AssetBundleManager.h"
#include "content/bundles/BundledObject.h"
#include "engine/assets/Assets.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/scenes/Scene.h"
#include "game/GameContext.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "ui/DeepLinkHelper.h"
#include "ui/FrameScreen.h"
#include "ui/UIBackground.h"
#include "ui/UICamera.h"
#include "ui/UIFlowNodes.h"
#include "ui/UIManager.h"
#include "ui/UIPopup.h"

using engine::SceneObject;

engine::Routine UIManager::StartUIFlow()
{
    engine::SurviveSceneLoads(GetObject());
    m_deepLinkHelper = GetComponent<::DeepLinkHelper>();
    const auto load =
        AssetBundleManager::Instance()->LoadAssetAsync("ui", "UIFlowNodes", "", UIFlowNodes::StaticType());
    co_await load;
    m_flowNodes = load->GetAsset<UIFlowNodes>();
    if (!m_flowNodes)
    {
        engine::Log::Error("There are no screens: UIFlowNodes is missing");
        co_return;
    }
    const std::string scene = engine::Scenes::Active().Name();
    if (const UIFlowNode* node = GetFlowNode(scene))
    {
        StartRoutine(ChangePhase(node->m_phase, scene));
        co_return;
    }
    m_pendingBootPopup = scene;
    StartRoutine(ChangePhase("Menu", "StageSelect"));
}

engine::Routine UIManager::ChangePhase(std::string newPhase, std::string newScene)
{
    const UIFlowNode* oldNode = CurrentFlowNode();
    m_newPhase = newPhase;
    m_booting = oldNode && oldNode->m_phase == "Boot";
    OnPhaseChangeBegin.Raise(newPhase, m_booting, newScene);

    co_await UnloadPhase();
    OnPhaseChangeScenesUnloaded.Raise(newPhase, m_booting, newScene);
    co_await engine::NextFrame();

    co_await AddScenes(newPhase);
    co_await OnScenesLoaded(newScene);
    if (newPhase != "Game" && !m_booting)
        EnableLoadingScreen(false, false, false);
    m_frame = nullptr;
    if (const UIFlowNode* node = CurrentFlowNode(); node && Frame())
        EnableFrame(node->m_showFrame);
    m_playerHub = GetUIScreen("Hub");
    co_await engine::NextFrame();

    const UIFlowNode* node = CurrentFlowNode();
    OnPhaseChangeEnd.Raise(node ? node->m_phase : newPhase, m_booting, newScene);
    if (const UIPopupDefinition* popup = m_flowNodes->FindPopup(std::exchange(m_pendingBootPopup, {})))
        StartRoutine(LaunchPopup(popup));
    m_booting = false;
    m_newPhase.clear();
}

engine::Routine UIManager::UnloadPhase()
{
    m_currentScreen = {};
    m_background = nullptr;
    m_frame = nullptr;
    if (engine::Scene* loading = engine::Scenes::Find("Loading"))
        engine::Scenes::SetActive(*loading);

    ++m_phaseNumber;
    m_activePopupStack.clear();
    for (const auto& popup : std::exchange(m_popups, {}))
        if (popup->Popup)
            co_await engine::Scenes::Unload(*popup->Popup->GetObject()->Scene());
    for (const UIScreenObject& screen : std::exchange(m_screens, {}))
        if (screen.Screen && screen.SceneName != "Loading")
            co_await engine::Scenes::Unload(*screen.Screen->GetObject()->Scene());
    if (m_uiCamera)
        engine::Destroy(m_uiCamera->GetObject()->Root());
    co_await engine::NextFrame();

    BundledObject::ClearReferences();
    co_await AssetBundleManager::UnloadUnusedAssets();
}

engine::Routine UIManager::AddScenes(std::string phase)
{
    m_uiCamera = nullptr;
    m_uiCameraComponent = nullptr;
    m_uiPopupCamera = nullptr;
    if (phase == "Menu")
        CreateUICamera();

    engine::Scene& active = engine::Scenes::Active();
    co_await AddUIScreen(&active, true);
    for (const UIPopupDefinition& popup : m_flowNodes->m_popups)
        if (popup.m_sceneName == active.Name())
            AddUIPopup(active, popup);

    const auto profile = GameContext::Instance()->PlayerProfile;
    const bool loadsOthers = CurrentFlowNode() || profile->GetValue(ProfileKeys::NUFStep).ToInt32() > 0;
    if (loadsOthers && phase == "Menu")
        co_await AddMenuScenes();
    if (!GetUIScreen("Loading"))
        co_await LoadScene("Loading", nullptr);
    if (loadsOthers)
        co_await AddInputShield();
}

engine::Routine UIManager::AddMenuScenes()
{
    for (const UIFlowNode& node : m_flowNodes->m_flowNodes)
        if (node.m_phase == "Menu" && node.m_loadOnPhaseChange)
            co_await LoadScene(node.m_sceneName, nullptr);
    for (const UIPopupDefinition& popup : m_flowNodes->m_popups)
        if (popup.m_phase == "Menu" && popup.m_loadOnPhaseChange)
            co_await LoadScene(popup.m_sceneName, &popup);
    for (const char* scene : {"Frame", "UIBackground", "IngameNotifications"})
        co_await LoadScene(scene, nullptr);
    if (const UIScreen* notifications = GetUIScreen("IngameNotifications"))
        notifications->GetObject()->SetActive(true);
}

engine::Routine UIManager::AddInputShield()
{
    engine::Log::Plain("UIManager: InputShield - before load");
    co_await LoadScene("InputShield", nullptr);
    engine::Log::Plain("UIManager: InputShield - after load, before find");
    const UIScreen* screen = GetUIScreen("InputShield");
    m_inputShield = screen ? screen->GetComponent<InputShieldScreen>() : nullptr;
    engine::Log::Plain("UIManager: InputShield - after find");
    if (m_inputShield)
        m_inputShield->GetObject()->SetActive(true);
}

void UIManager::CreateUICamera()
{
    const auto* original = engine::Resources::Load<SceneObject>("Prefabs/UICamera");
    if (!original)
        return;
    SceneObject* object = engine::Instantiate(*original);
    engine::SurviveSceneLoads(object);
    m_uiCamera = object->GetComponent<engine::Camera>();
    m_uiCameraComponent = object->GetComponent<::UICamera>();
    if (const SceneObject* popupCamera = object->FindBelowByTag("UIPopupCamera"))
        m_uiPopupCamera = popupCamera->GetComponent<engine::Camera>();
}

engine::Routine UIManager::OnScenesLoaded(std::string targetScene)
{
    if (const UIScreen* screen = GetUIScreen("UIBackground"))
    {
        m_background = screen->GetComponent<::UIBackground>();
        screen->GetObject()->SetActive(true);
    }
    UIFlowNode* node = GetFlowNode(targetScene);
    if (!node)
        node = GetFlowNode("StageSelect");
    if (!node)
    {
        engine::Log::Error("No screen belongs to the scene " + targetScene + ", and there is no StageSelect");
        co_return;
    }
    m_currentFlowNode = node;
    co_await ChangeFlowNode(node, false);
}

engine::Routine UIManager::Reload(std::string sceneName)
{
    EnableLoadingScreen(true, false, false);
    CloseAllPopups(false);
    if (sceneName.empty())
        sceneName = engine::Scenes::Active().Name();
    const UIFlowNode* node = GetFlowNode(sceneName);
    if (!node)
        m_pendingBootPopup = engine::Scenes::Active().Name();
    co_await ChangePhase(node ? node->m_phase : "Menu", sceneName);
    EnableLoadingScreen(false, false, false);
}

void UIManager::EnableLoadingScreen(bool enable, bool, bool enableFrame)
{
    m_loadingScreen = GetUIScreen("Loading");
    if (!m_loadingScreen)
        return;
    m_loadingScreen->GetObject()->SetActive(enable);
    if (enable)
    {
        EnterScreen(*m_loadingScreen);
        EnableFrame(false);
    }
    if (enableFrame)
        EnableFrame(true);
}
