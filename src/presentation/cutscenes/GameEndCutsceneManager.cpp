#include "presentation/cutscenes/GameEndCutsceneManager.h"

#include "content/bundles/AssetBundleManager.h"
#include "content/input/GamepadMappingDefinition.h"
#include "content/levels/LevelLightingDefinition.h"
#include "core/text/StringUtils.h"
#include "engine/animation/Animator.h"
#include "engine/controls/Images.h"
#include "engine/controls/Selectable.h"
#include "engine/input/Input.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/picture/Camera.h"
#include "engine/scenes/Scene.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "player/GamepadManager.h"
#include "player/input/PlayerInput.h"
#include "player/running/PlayerMovement.h"
#include "presentation/cutscenes/CameraMirror.h"
#include "presentation/cutscenes/CutsceneScreen.h"
#include "presentation/sound/InGameAudio.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/menu/CreditsPopup.h"
#include "ui/hud/UIHUD.h"
#include "ui/widgets/texts/SubtitleSetter.h"
#include "ui/widgets/texts/TextList.h"
#include "utils/Constants.h"
#include "utils/scene/AssetMemory.h"
#include "utils/timing/TimeToLook.h"
#include "zombies/ZombieManager.h"

using CutsceneScreen::Display;
using engine::Routine;
using engine::SceneObject;

namespace
{

constexpr std::string_view AwaitingPlayerInput = "AwaitingPlayerInput";
constexpr std::string_view CreditsScene = "CreditsPopup";

engine::BindingList& ClicksOn(const SceneObject& button)
{
    return button.GetComponent<engine::Button>()->OnClick();
}

/// The menus don't hear of it: the run is not over yet.
bool IsBackPressed()
{
    return engine::Input::Down(engine::Key::Escape) || engine::Input::Down(engine::JoystickButton(0, 1)); // B
}

} // namespace

void GameEndCutsceneManager::PrefabInfo::Describe(engine::TypeBuilder<PrefabInfo>& type)
{
    type.Field("prefabPaths", &PrefabInfo::prefabPaths);
}

void GameEndCutsceneManager::Describe(engine::TypeBuilder<GameEndCutsceneManager>& type)
{
    type.Field("m_cameraFOV", &GameEndCutsceneManager::m_cameraFOV)
        .Field("m_fadeInLength", &GameEndCutsceneManager::m_fadeInLength)
        .Field("m_fadeOutLength", &GameEndCutsceneManager::m_fadeOutLength)
        .Field("m_barsShrinkLength", &GameEndCutsceneManager::m_barsShrinkLength)
        .Field("m_barsGrowLength", &GameEndCutsceneManager::m_barsGrowLength)
        .Field("m_slowTimeScale", &GameEndCutsceneManager::m_slowTimeScale)
        .Field("m_prefabPaths", &GameEndCutsceneManager::m_prefabPaths)
        .Field("m_lightingDef", &GameEndCutsceneManager::m_lightingDef);
}

void GameEndCutsceneManager::OnCreate()
{
    const auto game = GameContext::Instance();
    if (!game)
        return;
    game->GameEndCutsceneManager = this;
    m_cameraMirror = engine::FindComponent<CameraMirror>();
}

void GameEndCutsceneManager::OnDestroy()
{
    if (const auto game = GameContext::Instance(); game && game->GameEndCutsceneManager == this)
        game->GameEndCutsceneManager = nullptr;
    for (const auto& object : m_prefabGameOjbects)
        Utils::InitiateTheDestructionHack(object.get());
}

// The ending

void GameEndCutsceneManager::StartCutscene()
{
    const auto game = GameContext::Instance();
    PlayerProfile& profile = *game->PlayerProfile;
    m_cutscenePlaying = true;
    m_cutsceneNumber = profile.GetValue(ProfileKeys::RunEndGameCutsceneNumToShow).ToInt32();
    profile.SetValue(ProfileKeys::ShowMoreEndingsPopup, m_cutsceneNumber != Constants::NumEndGameCutscenes);
    game->ZombieManager->PauseZombies(true);
    game->PlayerMovement->SetEnabled(false);
    game->WorldManager->PurgeAssets();
    PrepareDisplay();
    engine::Camera::Main()->SetFieldOfView(m_cameraFOV);
    m_cameraMirror->SetLocatorTag("GameEndCutsceneCameraAttach");
    CreateScene();
    if (m_lightingDef)
        game->WorldManager->RefreshLighting(m_lightingDef.get());
    if (game->InGameAudio)
        game->InGameAudio->AddGameEndCutsceneSFX(m_cutsceneNumber);
    StartRoutine(Play());
    profile.SetValue(ProfileKeys::HasSeenEndGameCutscene(m_cutsceneNumber), true);
    profile.Flush();
}

void GameEndCutsceneManager::PrepareDisplay()
{
    Display().UINode()->SetActive(false);
    Display().SetInputState(false, 0.0f);
    CutsceneScreen::ShowBars(true);
    CutsceneScreen::SetBarHeight(1.0f);
    Display().WinUI()->SetActive(false);
    SubtitleSetter::Show({});
    SceneObject& shoot = *Display().GameEndCutsceneShootButton();
    shoot.SetActive(false);
    ClicksOn(shoot).AddListener(this, &GameEndCutsceneManager::ShootButtonOnClick);
    // The first time there is no way past it.
    if (!GameContext::Instance()->PlayerProfile->GetValue(ProfileKeys::HasSeenEndGameCutscene(m_cutsceneNumber)))
        return;
    SceneObject& skip = *Display().IntroSkipButton();
    skip.SetActive(true);
    ClicksOn(skip).AddListener(this, &GameEndCutsceneManager::SkipButtonOnClick);
}

void GameEndCutsceneManager::CreateScene()
{
    const auto ending = static_cast<size_t>(m_cutsceneNumber - 1);
    if (ending >= m_prefabPaths.size())
        return;
    for (const std::string& name : m_prefabPaths[ending].prefabPaths)
    {
        const auto* prefab = AssetBundleManager::Instance()->LoadAsset<SceneObject>(
            StringUtils::Format("level_cutscenes:Prefabs/Cutscene/{0}", name));
        if (!prefab)
            continue;
        SceneObject* object = engine::Instantiate(*prefab);
        object->SetParent(GetObject(), engine::Keep::World);
        object->Transform().SetPosition({0.0f, 0.0f, 0.0f});
        m_prefabGameOjbects.emplace_back(object);
        if (auto* animator = object->GetComponentInChildren<engine::Animator>())
            m_prefabAnimators.emplace_back(animator);
    }
}

Routine GameEndCutsceneManager::Play()
{
    if (m_prefabAnimators.empty())
    {
        engine::Log::Error("The story has no ending " + std::to_string(m_cutsceneNumber) +
                           " that moves: it is left out");
        m_cutscenePlaying = false;
        co_return;
    }
    co_await engine::Seconds(1.0f);
    for (const auto& animator : m_prefabAnimators)
        animator->SetInt("EndingIndex", m_cutsceneNumber);
    SetTriggers("Start");
    co_await CutsceneScreen::FadeHUD(m_fadeInLength, 1.0f, 0.0f);
    co_await engine::Until([this] { return IsSet(AwaitingPlayerInput); });
    co_await WaitForShot();
    SetTriggers("End");
    co_await engine::Until([this] { return IsSet("FadeToBlack"); });
    co_await CutsceneScreen::FadeHUD(m_fadeOutLength, 0.0f, 1.0f);
    Display().IntroSkipButton()->SetActive(false);
    co_await RollCredits();
    m_cutscenePlaying = false;
}

/// As long as the player likes.
Routine GameEndCutsceneManager::WaitForShot()
{
    const auto game = GameContext::Instance();
    co_await CutsceneScreen::ResizeBars(1.0f, 0.0f, m_barsShrinkLength);
    Display().GameEndCutsceneShootButton()->SetActive(true);
    for (; IsSet(AwaitingPlayerInput) && !m_fakeInput; co_await engine::NextFrame())
        if (engine::Input::Down(engine::Key::Space) || // it has fired all along the road
            (game->GamepadManager && game->GamepadManager->CurrentGamePadType() != GamePadType::None &&
             CutsceneScreen::IsContinuePressed()))
            ShootButtonOnClick();
    Display().GameEndCutsceneShootButton()->SetActive(false);
    engine::Time::SetScale(1.0f);
    m_fakeInput = false;
    StartRoutine(CutsceneScreen::ResizeBars(0.0f, 1.0f, m_barsGrowLength));
}

void GameEndCutsceneManager::ShootButtonOnClick()
{
    if (!m_prefabAnimators.empty())
        m_prefabAnimators.front()->SetBool(AwaitingPlayerInput, false);
}

void GameEndCutsceneManager::SkipButtonOnClick()
{
    StopAllRoutines();
    m_cutscenePlaying = false;
}

void GameEndCutsceneManager::SetTriggers(std::string_view trigger) const
{
    for (const auto& animator : m_prefabAnimators)
        if (animator)
            animator->SetTrigger(trigger);
}

bool GameEndCutsceneManager::IsSet(std::string_view parameter) const
{
    return m_prefabAnimators.front()->GetBool(parameter);
}

void GameEndCutsceneManager::TriggerAnimationEvent(const std::string& event)
{
    if (event == "ForceShot")
        m_fakeInput = true;
    else if (event == "SlowTimeForShot" && !m_prefabAnimators.empty() && IsSet(AwaitingPlayerInput))
        engine::Time::SetScale(m_slowTimeScale);
}

void GameEndCutsceneManager::SetSubtitle(const std::string& key)
{
    SubtitleSetter::Show(key);
}

// The credits

Routine GameEndCutsceneManager::RollCredits()
{
    const auto load = engine::Scenes::Load(CreditsScene, engine::LoadMode::Additive);
    co_await load;
    engine::Scene* scene = load->LoadedScene();
    engine::Ref<CreditsPopup> credits;
    if (scene)
        for (const SceneObject* root : scene->Roots())
            if (!credits)
                credits = root->GetComponent<CreditsPopup>();
    if (credits)
    {
        m_creditsPlaying = true;
        credits->TextList()->OnTextLooped.Add(this, &GameEndCutsceneManager::OnCreditsLooped);
        engine::Button& close = *credits->CloseButton();
        close.OnClick().AddListener(this, &GameEndCutsceneManager::OnCreditsLooped);
        // Whoever pressed all the way through the ending has not seen them yet.
        close.SetInteractable(false);
        co_await engine::Until(
            [timeToLook = TimeToLook(1.0f)]() mutable { return timeToLook.IsOver(PlayerInput::IsAnythingPressed()); });
        close.SetInteractable(true);
        co_await engine::Until([this] { return !m_creditsPlaying || IsBackPressed(); });
    }
    else
        engine::Log::Error(
            "There are no credits to show after the ending: the scene CreditsPopup needs a CreditsPopup");
    if (scene)
        co_await engine::Scenes::Unload(*scene);
}

// GameEndCutsceneEvents

void GameEndCutsceneEvents::Describe(engine::TypeBuilder<GameEndCutsceneEvents>& type)
{
    type.Method("TriggerAnimationEvent", &GameEndCutsceneEvents::TriggerAnimationEvent)
        .Method("TriggerSubtitle", &GameEndCutsceneEvents::TriggerSubtitle)
        .Method("RemoveSubtitle", &GameEndCutsceneEvents::RemoveSubtitle);
}

void GameEndCutsceneEvents::TriggerAnimationEvent(std::string eventName)
{
    if (auto* manager = GetComponentInParents<GameEndCutsceneManager>())
        manager->TriggerAnimationEvent(eventName);
}

void GameEndCutsceneEvents::TriggerSubtitle(std::string key)
{
    if (auto* manager = GetComponentInParents<GameEndCutsceneManager>())
        manager->SetSubtitle(key);
}
