/*
 * Loads the scenes of screens and popups additively and registers the components found on their
 * root objects. LoadFlowNode decides whether a name stands for a screen, a popup or both,
 * LoadScene lets requests for the same scene share one routine, and AddAdditiveScene loads it and
 * passes it to AddUIScreen or AddUIPopup. These fill m_screens and m_popups, where the rest of
 * UIManager looks for the result, since the routines return none. New roots are left inactive
 * until they are opened.
 */
#include "engine/controls/Canvas.h"
#include "engine/events/Event.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/scenes/Scene.h"
#include "game/world/Layers.h"
#include "game/world/Tags.h"
#include "telemetry/CrashTracking.h"
#include "ui/ScreenNames.h"
#include "ui/UIFlowNodes.h"
#include "ui/UIManager.h"
#include "ui/UIPopup.h"
#include "ui/loading/PicturesAhead.h"

using engine::SceneObject;

namespace
{

/// All other screens share the camera of the interface, and their own go.
bool KeepsItsCameras(const engine::Scene& scene)
{
    return scene.Name() == Constants::GameSceneName || scene.Name() == Constants::StageSelectSceneName;
}

void DestroyCameras(SceneObject& root)
{
    for (const std::string_view tag : {Constants::TagMainCamera, Constants::TagUIPopupCamera})
        engine::Destroy(root.FindBelowByTag(tag));
}

} // namespace

void UIManager::LoadFlowNode(const std::string& sceneName)
{
    if (!m_flowNodes)
        return;
    if (m_flowNodes->FindNodeOfScene(sceneName))
        LoadScene(sceneName, nullptr);
    // Iterates by reference because the address is kept in the popup's record: the definitions
    // must stay where they are as long as that record is used.
    for (const UIPopupDefinition& popup : m_flowNodes->m_popups)
        if (popup.m_sceneName == sceneName)
            LoadScene(sceneName, &popup);
}

void UIManager::LoadFlowNodesOnEnter(const std::vector<std::string>& sceneNames)
{
    for (const std::string& sceneName : sceneNames)
        LoadFlowNode(sceneName);
}

engine::RoutineHandle UIManager::LoadScene(const std::string& sceneName, const UIPopupDefinition* popup)
{
    // Finished loads are dropped only here. Without this, a scene unloaded since would be answered
    // with its old, ended routine and not load again.
    std::erase_if(m_currentlyLoadingScenes, [](const SceneLoad& load) { return !load.routine.Running(); });
    // A second request joins the running load, so two quick launches of one popup load its scene
    // once. Screen and popup loads of the same name are kept apart.
    for (const SceneLoad& load : m_currentlyLoadingScenes)
        if (load.sceneName == sceneName && load.isPopup == (popup != nullptr))
            return load.routine;
    const engine::RoutineHandle routine = StartRoutine(AddAdditiveScene(sceneName, popup));
    // The routine may already have ended inside StartRoutine, for example when the scene was
    // loaded before.
    if (routine.Running())
        m_currentlyLoadingScenes.push_back({sceneName, popup != nullptr, routine});
    return routine;
}

bool UIManager::IsLoaded(std::string_view sceneName, const UIPopupDefinition* popup) const
{
    // Asks the registered components, not the engine: a scene without a UIScreen or UIPopup on a
    // root counts as not loaded.
    return popup ? GetUIPopup(sceneName, true) != nullptr : GetUIScreen(sceneName) != nullptr;
}

// Takes the name by value because the routine can outlive the caller's string; the definition is
// only pointed to and must outlast the load.
engine::Routine UIManager::AddAdditiveScene(std::string sceneName, const UIPopupDefinition* popup)
{
    if (IsLoaded(sceneName, popup))
        co_return;
    if (m_booting)
        CrashTracking::LogSceneLoad(sceneName);
    if (!engine::Scenes::CanLoad(sceneName))
    {
        engine::Log::Error("Scene in UIFlowNodes hasn't been added to build settings and thus can't be loaded: " +
                           sceneName);
        co_return;
    }
    engine::Log::Plain("UIManager: before load scene " + sceneName);
    // Noted before the wait: a load begun in phase 3 that ends in phase 4 is unloaded below and
    // never registered.
    const int phase = m_phaseNumber;
    const auto load = engine::Scenes::Load(sceneName, engine::LoadMode::Additive);
    co_await load;
    engine::Log::Plain("UIManager: after load scene " + sceneName);
    engine::Scene* scene = load->LoadedScene();
    if (!scene)
        co_return;
    if (phase != m_phaseNumber) // too late: all others of its phase are gone
    {
        engine::Scenes::Unload(*scene);
        co_return;
    }
    if (sceneName == Constants::GameSceneName)
        engine::Scenes::SetActive(*scene);
    for (const SceneObject* root : scene->Roots())
        PicturesAhead::ReadShown(*root);
    if (popup)
        AddUIPopup(*scene, *popup);
    else
        co_await AddUIScreen(scene, false);
    if (!IsLoaded(sceneName, popup)) // nobody could ever close it
    {
        engine::Scenes::Unload(*scene);
        co_return;
    }
    // For a screen this comes after its OnInitialiseRoutine, which AddUIScreen waits for.
    OnSceneLoaded.Raise(sceneName);
}

engine::Routine UIManager::AddUIScreen(engine::Scene* scene, bool enable)
{
    const std::string sceneName = scene->Name();
    engine::Log::Plain("UIManager: add UIScreens " + sceneName);
    std::vector<engine::Ref<UIScreen>> added;
    // Walks a copy of the roots, so a change to the scene's own list during the loop does no harm.
    for (SceneObject* root : std::vector<SceneObject*>(scene->Roots().begin(), scene->Roots().end()))
    {
        if (UIScreen* screen = root->GetComponent<UIScreen>())
        {
            engine::Log::Plain("UIManager: found UIScreen " + screen->Name());
            added.push_back(screen);
            m_screens.push_back({screen, sceneName});
            root->SetActive(enable);
            if (sceneName != Constants::LoadingSceneName)
                SetCameraOnSceneCanvas(*root);
        }
        if (!KeepsItsCameras(*scene))
            DestroyCameras(*root);
    }
    if (added.empty())
        engine::Log::Error("No UIScreen component found on root objects in scene: " + sceneName +
                           ". UI probably looking super broken right now!");
    // Starts once all roots are registered, and runs one screen after another. A screen destroyed
    // during an earlier wait is skipped.
    for (const engine::Ref<UIScreen> screen : added)
        try
        {
            if (screen)
                co_await screen->OnInitialiseRoutine();
        }
        catch (...)
        {
            // A screen that throws stays registered, and the next one still gets its turn.
            engine::ReportHandlerError(screen.get());
        }
}

void UIManager::AddUIPopup(const engine::Scene& scene, const UIPopupDefinition& definition)
{
    // Only the first root with a UIPopup is registered; the loop ends there.
    for (SceneObject* root : scene.Roots())
        if (UIPopup* popup = root->GetComponent<UIPopup>())
        {
            m_popups.push_back(std::make_shared<UIPopupObject>(popup, &definition));
            root->SetActive(false);
            SetCameraOnSceneCanvas(*root);
            return;
        }
    ReportMissingPopup(scene.Name());
}

void UIManager::SetCameraOnSceneCanvas(const SceneObject& object) const
{
    if (!m_uiCamera)
        return;
    // Inactive objects must be included, because the callers have already switched the root off.
    if (auto* canvas = object.GetComponentInChildren<engine::Canvas>(engine::Inactive::Include))
    {
        const int layer = canvas->GetObject()->Layer();
        // The layer of the canvas object decides, not that of the root.
        const bool isOnTop = layer == Constants::LayerPopup || layer == Constants::LayerStandalone;
        canvas->SetCamera(isOnTop ? m_uiPopupCamera.get() : m_uiCamera.get());
    }
}
