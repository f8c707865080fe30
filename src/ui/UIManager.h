#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "engine/picture/Camera.h"
#include "ui/shield/InputShieldScreen.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
class Scene;
}
class DeepLinkHelper;
class FrameScreen;
class LoadingScreen;
class UIBackground;
class UICamera;
class UIFlowNode;
class UIFlowNodes;
class UIFlowNodeTrigger;
class UIPopup;
class UIPopupDefinition;

/// A loaded screen.
struct UIScreenObject
{
    engine::Ref<UIScreen> Screen;
    std::string SceneName;
};

/// A loaded popup. The same record stands in the list of loaded popups and, while it is open, on the stack.
struct UIPopupObject
{
    engine::Ref<UIPopup> Popup;
    const UIPopupDefinition* PopupDefinition;
};

/// What the player sees: the current screen, the popups over it, the phase of the game, and the scenes of them all.
/// Screens and popups fire triggers by name; the flow graph says where each leads.
///
///     GameContext::Instance()->UIManager->Trigger("LaunchPopupGeneralMessage");
///
/// While something changes, an input shield keeps touches away. Whatever fails on the way (a scene that does not load,
/// an error in a screen, an outro without end) is logged, the shield is lowered, and the last good screen stays.
class UIManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(UIManager, engine::Component)

public:
    enum class IntendedPhase
    {
        Menus,
        Game,
        Unset,
    };
    /// The name of a trigger on its way; whoever hears of it may put another in its place.
    struct TriggerValue
    {
        std::string Trigger;
    };
    using PopupStackList = std::vector<std::shared_ptr<UIPopupObject>>;

    /// Made, and findable.
    static inline engine::Event<> OnInitialised;

    // New phase, whether the game is still starting, and the scene it goes to
    engine::Event<std::string_view, bool, std::string_view> OnPhaseChangeBegin;
    engine::Event<std::string_view, bool, std::string_view> OnPhaseChangeScenesUnloaded;
    engine::Event<std::string_view, bool, std::string_view> OnPhaseChangeEnd;
    engine::Event<std::string_view> OnSceneLoaded;
    // Names of the objects that carry the screen or popup
    engine::Event<std::string_view> OnScreenEnterEvent;
    engine::Event<std::string_view> OnPopupEnterEvent;
    engine::Event<std::string_view> OnFocusRegainedEvent;
    engine::Event<TriggerValue&> OnTriggerOverride;

    bool BackButtonEnabled = true;

    // Navigation

    /// Follows the trigger of that name: of the popup on top, else of the node, else a global one. Only the first in a
    /// frame counts; what a screen fires while it is entered waits for the next.
    void Trigger(std::string_view triggerName);
    /// Whether one would still count in this frame.
    bool CanTrigger() const { return !m_triggerProcessed || m_enteringScreen; }
    void ReturnToPreviousFlowNode();
    void OnBackButtonHit();
    /// For animator states that end an outro.
    void OnOutroAnimFinished(engine::Animator& animator);

    // Popups

    /// Closes the popup on top.
    void ClosePopup(bool suppressFocusRegainedEvent, bool skipAnims);
    void CloseAllPopups(bool suppressFocusRegained);
    void ShowExitGamePopup();
    const PopupStackList& PopupStack() const { return m_activePopupStack; } // bottom first
    bool IsCurrentStatePopup() const { return !m_activePopupStack.empty(); }
    const UIPopupDefinition* CurrentUIPopupDefinition() const;
    UIPopup* GetTopMostPopup() const;
    bool IsOpen(const UIPopup& popup) const;
    std::string GetTopmostPopupName() const;
    /// By the name of its scene or its object, among those that are loaded.
    UIPopup* GetUIPopup(std::string_view name, bool bySceneName) const;

    // Screens

    UIFlowNode* CurrentFlowNode() const;
    std::string CurrentFlowID() const; // its name, or nothing
    UIFlowNode* CurrentScreenFlowNode() const;
    UIFlowNode* GetFlowNode(std::string_view sceneName) const;
    UIScreen* CurrentScreen() const;
    /// Among those that are loaded.
    UIScreen* GetUIScreen(std::string_view sceneName) const;
    UIScreen* FindScreen(std::string_view sceneName) const { return GetUIScreen(sceneName); }
    engine::SceneObject* CurrentScreenOrPopup() const;
    /// The popup under the one on top by its popup's name, else the screen by its object's.
    std::string GetScreenOrPopupUnderCurrent() const;

    // Phases and scenes

    /// The last step of the game's start: loads the flow graph and enters the first phase.
    engine::Routine StartUIFlow();
    /// Unloads the old phase with all its scenes and enters the new one at that scene.
    engine::Routine ChangePhase(std::string newPhase, std::string newScene);
    /// For a level whose files are damaged: tells the player, and goes to the hub.
    engine::Routine LeaveDamagedLevel();
    /// All of the interface, from the start of that scene's phase; without a name, the active scene's.
    engine::Routine Reload(std::string sceneName);
    /// In the background. What is loaded or loading already stays as it is.
    void LoadFlowNode(const std::string& sceneName);
    void EnableLoadingScreen(bool enable, bool showSpinner, bool enableFrame);
    IntendedPhase GetIntendedPhase() const;
    bool IsChangingPhase() const { return !m_newPhase.empty(); }
    bool Booting() const { return m_booting; }
    /// Whether a popup is on its way.
    bool IsLoadingScene() const { return m_loadingCoroutine.Running(); }

    // What stays beside the screens

    /// The tab bar of the menu.
    FrameScreen* Frame();
    void EnableFrame(bool enable);
    void RefreshFrame();
    UIScreen* PlayerHub() const { return m_playerHub.get(); }
    InputShieldScreen* InputShield() const { return m_inputShield.get(); }
    ::UIBackground* UIBackground() const { return m_background.get(); }
    ::UICamera* UICameraComponent() const { return m_uiCameraComponent.get(); }
    engine::Camera* UIPopupCamera() const { return m_uiPopupCamera.get(); }
    ::DeepLinkHelper* DeepLinkHelper() const { return m_deepLinkHelper.get(); }
    /// Cameras that are switched off together to save time.
    std::vector<engine::Ref<engine::Camera>>& PerfCullCameras() { return m_perfCullCameras; }
    void SetUIBackgroundRender(bool render);

    engine::Ref<InputShieldScreen> m_inputShield;
    engine::Ref<engine::Camera> m_uiCamera;
    bool WaitForReturnToStageSelect = false; // for the story map

protected:
    void OnCreate() override;
    void OnUpdate() override;
    void OnLateUpdate() override;

private:
    /// Keeps touches away as long as it lives: however a change ends, the player gets the interface back.
    class RaisedShield
    {
    public:
        explicit RaisedShield(UIManager& manager);
        RaisedShield(const RaisedShield&) = delete;
        RaisedShield& operator=(const RaisedShield&) = delete;
        ~RaisedShield();

    private:
        engine::Ref<UIManager> m_manager;
    };
    /// A scene on its way.
    struct SceneLoad
    {
        std::string sceneName;
        bool isPopup;
        engine::RoutineHandle routine;
    };
    /// The last animation of a screen or popup, which should tell when it is over.
    struct Outro
    {
        engine::Ref<engine::Component> owner;
        float endsBy;
    };

    engine::Routine TriggerInNextFrame(std::string triggerName);
    bool FollowTrigger(const std::vector<UIFlowNodeTrigger>& triggers, std::string_view name);

    engine::Routine ChangeFlowNode(std::string nodeName);
    engine::Routine ChangeFlowNode(UIFlowNode* newNode, bool goingBack);
    engine::Routine ChangeScene(const UIFlowNode* newNode);
    void SwitchTo(UIScreenObject screen);
    void EnterScreen(UIScreen& screen);
    void FinishScreen(UIScreen& screen);
    void WaitForOutro(engine::Component& owner);
    bool StopWaitingForOutro(const engine::Component& owner); // whether it was awaited
    void EndForgottenOutros();
    void MoveBackground(const std::string& previousScene, const std::string& newScene, bool newIsPopup,
                        bool closingPopup);

    engine::Routine LaunchPopup(const UIPopupDefinition* definition);
    void OpenPopup(const std::shared_ptr<UIPopupObject>& opened);
    void FinishPopup(UIPopup& popup);
    void GiveFocusBack();
    std::shared_ptr<UIPopupObject> FindLoadedPopup(const UIPopupDefinition& definition) const;
    static void ReportMissingPopup(const std::string& sceneName);

    /// As a screen, or as that popup. What is on its way already is not loaded again.
    engine::RoutineHandle LoadScene(const std::string& sceneName, const UIPopupDefinition* popup);
    void LoadFlowNodesOnEnter(const std::vector<std::string>& sceneNames);
    engine::Routine AddAdditiveScene(std::string sceneName, const UIPopupDefinition* popup);
    bool IsLoaded(std::string_view sceneName, const UIPopupDefinition* popup) const;
    engine::Routine AddUIScreen(engine::Scene* scene, bool enable);
    void AddUIPopup(const engine::Scene& scene, const UIPopupDefinition& definition);
    void SetCameraOnSceneCanvas(const engine::SceneObject& object) const;

    class PhaseChange;
    engine::Routine UnloadScenes();
    engine::Routine AddScenes(std::string phase);
    engine::Routine AddMenuScenes();
    engine::Routine AddInputShield();
    void CreateUICamera();
    engine::Routine OnScenesLoaded(std::string targetScene);
    engine::Routine ReloadAudio();
    void UncoverScreen();

    engine::Ref<UIFlowNodes> m_flowNodes;
    std::vector<UIScreenObject> m_screens; // of the phase, in the order they were loaded
    PopupStackList m_popups;
    UIFlowNode* m_currentFlowNode = nullptr;
    UIScreenObject m_currentScreen;
    PopupStackList m_activePopupStack;

    engine::Ref<FrameScreen> m_frame;
    engine::Ref<LoadingScreen> m_loadingScreen;
    engine::Ref<UIScreen> m_playerHub;
    engine::Ref<engine::SceneObject> m_exitGamePopup;
    engine::Ref<::UIBackground> m_background;
    engine::Ref<::UICamera> m_uiCameraComponent;
    engine::Ref<engine::Camera> m_uiPopupCamera;
    std::vector<engine::Ref<engine::Camera>> m_perfCullCameras;
    engine::Ref<::DeepLinkHelper> m_deepLinkHelper;

    std::vector<SceneLoad> m_currentlyLoadingScenes;
    std::vector<Outro> m_outros; // the oldest first
    engine::RoutineHandle m_loadingCoroutine;
    std::string m_newPhase; // while it is being entered
    std::string m_pendingBootPopup;
    int m_phaseNumber = 0; // counts phase changes: a scene that arrives after its phase is not kept
    bool m_booting = false;
    bool m_triggerProcessed = false; // in this frame
    bool m_enteringScreen = false;
};
