/*
 * Turns the first stage into a lesson. The profile is filled in as if the menus had chosen that
 * stage, the boot screen is told to launch straight into the game, and once the game phase has
 * loaded, three routines teach shooting, steering and crates. Each waits for its distance along
 * the run, slows the game, shows a prompt and later restores the pace. The first two share
 * m_shownPrompt, while the crate prompt belongs to the HUD's nodes. SetUpRun must have filled the
 * references to the HUD and the player before a lesson or PlayerZ can work.
 */
#include "tutorial/steps/NUFStepPlayFirstLevel.h"

#include "content/AssetNames.h"
#include "content/Definitions.h"
#include "content/StoryChaptersDefinition.h"
#include "content/bundles/AssetBundleManager.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Objects.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/GameParts.h"
#include "player/attacking/PlayerAttack.h"
#include "player/dying/PlayerDeath.h"
#include "player/dying/PlayerLastChance.h"
#include "player/input/PlayerInput.h"
#include "player/input/PlayerInputManager.h"
#include "player/running/PlayerMovement.h"
#include "presentation/cutscenes/IntroCutsceneManager.h"
#include "presentation/sound/Audio.h"
#include "profile/PlayerProfile.h"
#include "screens/boot/BootScreen.h"
#include "text/SmartText.h"
#include "tutorial/NUFManager.h"
#include "tutorial/RunPace.h"
#include "tutorial/steps/FirstStageNUFUI.h"
#include "ui/ScreenNames.h"
#include "ui/hud/UIHUD.h"
#include "ui/hud/UIHudNufNodes.h"
#include "ui/hud/weapons/GrenadeUIIcons.h"
#include "utils/timing/TimeToLook.h"
#include "weapons/crates/WeaponCrate.h"

#include <cmath>

namespace
{

constexpr const char* OverlayPath = "level_definitions:Prefabs/FirstStageNUFUI";
// Real seconds, in which a prompt can be read before it can be answered
constexpr float DelayBeforeShooting = 0.5f;
constexpr float DelayBeforeSteering = 0.25f;
constexpr float DelayBeforeContinue = 1.0f;
constexpr float SteeringThatCounts = 0.5f;

/// The nearest one that the player has not passed.
WeaponCrate* NextCrate(float playerZ)
{
    // The order in which crates are found does not matter. With the player at 310 and crates at
    // 300, 420 and 350, the first is ignored, 420 is taken and then replaced by 350. With no crate
    // ahead the result stays null.
    WeaponCrate* next = nullptr;
    for (WeaponCrate* crate : engine::FindComponents<WeaponCrate>())
        if (const float z = crate->Transform().Position().z;
            z > playerZ && (!next || z < next->Transform().Position().z))
            next = crate;
    return next;
}

} // namespace

void NUFStepPlayFirstLevel::Describe(engine::TypeBuilder<NUFStepPlayFirstLevel>& type)
{
    type.Field("m_popupTimeScale", &NUFStepPlayFirstLevel::m_popupTimeScale)
        .Field("m_sloMoFootstepPitch", &NUFStepPlayFirstLevel::m_sloMoFootstepPitch)
        .Field("m_weaponToEquip", &NUFStepPlayFirstLevel::m_weaponToEquip)
        .Field("m_shootInstructionsDistance", &NUFStepPlayFirstLevel::m_shootInstructionsDistance)
        .Field("m_shootInstructionsHideDistance", &NUFStepPlayFirstLevel::m_shootInstructionsHideDistance)
        .Field("m_moveInstructionsDistance", &NUFStepPlayFirstLevel::m_moveInstructionsDistance)
        .Field("m_moveInstructionsHideDistance", &NUFStepPlayFirstLevel::m_moveInstructionsHideDistance)
        .Field("m_crateInstructionsDistance", &NUFStepPlayFirstLevel::m_crateInstructionsDistance)
        .Field("m_crateAutoResumeDistance", &NUFStepPlayFirstLevel::m_crateAutoResumeDistance);
}

void NUFStepPlayFirstLevel::Init(NUFManager& nufManager, PlayerProfile& playerProfile)
{
    // The base comes first because ChooseRun works on m_playerProfile, which nothing in this class
    // sets.
    NUFStepBase::Init(nufManager, playerProfile);
    nufManager.TriggerNUFFunnelEvent(NUFFunnelStep::BootStart);
    ChooseRun();
}

void NUFStepPlayFirstLevel::SkipStep(NUFManager& nufManager, PlayerProfile& playerProfile, bool)
{
    // The caller's wish is ignored: the increment is always suppressed, and Init then prepares the
    // same step again.
    NUFStepBase::SkipStep(nufManager, playerProfile, true);
    Init(nufManager, playerProfile);
}

void NUFStepPlayFirstLevel::Cleanup()
{
    NUFStepBase::Cleanup();
    s_crateStepWillHappen = false;
    // The boot screen and the HUD are found only on the way, so a step that ends early may have
    // neither.
    if (m_bootScreen)
    {
        m_bootScreen->SetLaunchStraightIntoGame(false);
        m_bootScreen->BootScreenOnExit.Remove(this, &NUFStepPlayFirstLevel::OnBootScreenExit);
    }
    if (m_hud)
    {
        // Also restores the pace if a prompt was still up.
        HideAllPrompts();
        m_hud->SetDeathExitTriggerOverride({});
    }
    StopRoutine(m_funnelDistanceCoroutine);
    if (m_playerDeath)
        m_playerDeath->OnPlayerDeath.Remove(this, &NUFStepPlayFirstLevel::OnPlayerDeath);
    // Not kept as a member, so it is asked for again, and the context may have none by now.
    if (const auto lastChance = GameContext::Instance()->PlayerLastChance)
        lastChance->OnLastChanceStruggleBegin.Remove(this, &NUFStepPlayFirstLevel::HideAllPrompts);
}

// The way into the run

const std::string& NUFStepPlayFirstLevel::FirstStage()
{
    // Takes for granted that there is a first chapter and that it has a stage.
    return Utils::GetStoryChaptersDefinition()->m_chapters.front().m_stageNames.front();
}

/// What the menus would have written.
void NUFStepPlayFirstLevel::ChooseRun() const
{
    PlayerProfile& profile = *m_playerProfile;
    // The reset has to come before the values below, or it could undo them.
    profile.ResetLevelSetupValues();
    const std::string& level = FirstStage();
    profile.SetValue(ProfileKeys::RunLevelSelected, level);
    profile.SetValue(ProfileKeys::RunLevelHeaderSelected, level + Constants::LevelHeaderDefaultPostfix);
    profile.SetValue(ProfileKeys::RunPlayingNewestLevel, true);
    // Zero is the first entry in each list, which agrees with the front of the front chapter in
    // FirstStage.
    for (const std::string_view key : {ProfileKeys::RunChapterIndex, ProfileKeys::RunStageChapterIndex,
                                       ProfileKeys::RunStageIndex, ProfileKeys::RunEventStageIndex})
        profile.SetValue(key, 0);
    profile.SetValue(ProfileKeys::RunWeaponSlotContents(0), m_weaponToEquip);
    profile.SetValue(ProfileKeys::RunShowIntroCutscene, true);
}

void NUFStepPlayFirstLevel::OnScreenOrPopupEnter(std::string_view screenName)
{
    NUFStepBase::OnScreenOrPopupEnter(screenName);
    if (screenName != Constants::BootScreenName)
        return;
    m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::PlayFirstStageBootScreenOnEnter);
    m_bootScreen = dynamic_cast<BootScreen*>(Game::UI().GetUIScreen(Constants::BootSceneName));
    // Stays set until Cleanup takes it back, together with the listener below.
    m_bootScreen->SetLaunchStraightIntoGame(true);
    m_bootScreen->BootScreenOnExit.Add(this, &NUFStepPlayFirstLevel::OnBootScreenExit);
}

void NUFStepPlayFirstLevel::OnBootScreenExit()
{
    m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::PlayFirstStageLoadIntoGameBegin);
}

// The run

void NUFStepPlayFirstLevel::OnPhaseChangeEnd(std::string_view phase, bool booting, std::string_view newScene)
{
    NUFStepBase::OnPhaseChangeEnd(phase, booting, newScene);
    // A game phase can also belong to another stage, which gets no lessons. Each load of the first
    // stage passes here, so a replay is set up anew.
    if (phase == Constants::GamePhaseName &&
        m_playerProfile->GetValue(ProfileKeys::RunLevelSelected).ToString() == FirstStage())
        SetUpRun();
}

void NUFStepPlayFirstLevel::SetUpRun()
{
    Audio::StopSoundEvent(Audio::LoadMenuMusic);
    const auto game = GameContext::Instance();
    m_hud = game->HUD;
    m_playerMovement = game->PlayerMovement;
    m_playerAttack = game->PlayerAttack;
    m_playerDeath = game->PlayerDeath;
    // Needs m_hud, and the lessons need the m_nufUI that it fills, so it stands between the two.
    CreateOverlay();

    m_hud->SetDeathExitTriggerOverride("ExitGameReplayFirstLevel");
    m_hud->ShowMetric(false);
    m_hud->LeaveOutPauseButton(true);
    m_hud->GrenadeIcons()->SetEnabled(false);
    m_hud->SetPreventGoalCompleteAnimations(true);

    // Removes itself at the first press.
    m_playerAttack->OnTriggerDownEvent.Add(this, &NUFStepPlayFirstLevel::OnTriggerDown);
    game->GameModeManager->OnRunCompleted.Add(this, &NUFStepPlayFirstLevel::OnRunCompleted);
    game->PlayerLastChance->OnLastChanceStruggleBegin.Add(this, &NUFStepPlayFirstLevel::HideAllPrompts);
    m_playerDeath->OnPlayerDeath.Add(this, &NUFStepPlayFirstLevel::OnPlayerDeath);
    Game::UI().OnPhaseChangeBegin.Add(this, &NUFStepPlayFirstLevel::OnRunLeft);
    ListenToCutscene();

    // The lessons run side by side and are kept in order only by their distances, by default 50,
    // 130 and 310 metres.
    StartRoutine(TeachShooting());
    StartRoutine(TeachSteering());
    StartRoutine(TeachCrate());
    // The handle is kept because Cleanup stops this routine by itself.
    m_funnelDistanceCoroutine = StartRoutine(ReportDistances());
    // Holds until the crate prompt is closed, in whichever way that happens.
    SetCrateStepWillHappen(true);
}

void NUFStepPlayFirstLevel::CreateOverlay()
{
    const auto* original = AssetBundleManager::Instance()->LoadAsset<engine::SceneObject>(OverlayPath);
    engine::SceneObject* overlay = engine::Instantiate(*original);
    // Under the same node that TeachCrate watches to notice a pause.
    overlay->SetParent(m_hud->NUFNodes()->NUFNode(), engine::Keep::Local);
    m_nufUI = overlay->GetComponent<FirstStageNUFUI>();
}

void NUFStepPlayFirstLevel::ListenToCutscene()
{
    auto* cutscene = engine::FindComponent<IntroCutsceneManager>();
    if (!cutscene)
        return;
    // The point is captured by value, since the listener outlives this call.
    const auto reportOn = [this](engine::Event<>& event, NUFFunnelStep point) {
        event.Add(this, [this, point] { m_nufManager->TriggerNUFFunnelEvent(point); });
    };
    reportOn(cutscene->OnCutsceneShot01Started, NUFFunnelStep::PlayFirstStageCutsceneShot01Start);
    reportOn(cutscene->OnCutsceneShot02Started, NUFFunnelStep::PlayFirstStageCutsceneShot02Start);
    reportOn(cutscene->OnCutsceneEnded, NUFFunnelStep::PlayFirstStageCutsceneEnd);
    // No event is awaited for the opening shot; it is reported as soon as a cutscene is found.
    m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::PlayFirstStageCutsceneShot00Start);
}

engine::Routine NUFStepPlayFirstLevel::ReportDistances()
{
    // Relies on the enumerators from 500 to 1100 metres following one another without gaps. For
    // hundreds = 7 the routine waits for 700 metres and reports First + 2.
    constexpr int First = static_cast<int>(NUFFunnelStep::PlayFirstStage500m);
    for (int hundreds = 5; hundreds <= 11; ++hundreds)
    {
        co_await engine::Until([this, hundreds] { return PlayerZ() >= static_cast<float>(hundreds * 100); });
        m_nufManager->TriggerNUFFunnelEvent(static_cast<NUFFunnelStep>(First + hundreds - 5));
    }
}

void NUFStepPlayFirstLevel::OnPlayerDeath(PlayerDeath::PlayerDeathType, ZombieBehaviour*)
{
    // Stopped before the prompts are hidden, since a lesson that went on could show its prompt and
    // slow the pace again.
    StopAllRoutines();
    HideAllPrompts();
}

void NUFStepPlayFirstLevel::OnRunCompleted()
{
    StopAllRoutines();
    HideAllPrompts();
    m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::PlayFirstStageStageCompleted);
    // Comes last, because moving on to the next step may clean up this one.
    OnRunWon();
}

void NUFStepPlayFirstLevel::OnRunWon()
{
    m_nufManager->IncrementNUFStep();
}

/// Perhaps in the middle of a lesson: another player takes over.
void NUFStepPlayFirstLevel::OnRunLeft(std::string_view, bool, std::string_view)
{
    // SetUpRun adds this listener for every run, so it has to go with the run; otherwise the next
    // one would have it twice.
    Game::UI().OnPhaseChangeBegin.Remove(this, &NUFStepPlayFirstLevel::OnRunLeft);
    StopAllRoutines();
    HideAllPrompts();
}

// The lessons. Cutscenes hand the controls back when they end, so what was not taught yet is withheld in every frame.

engine::Routine NUFStepPlayFirstLevel::TeachShooting()
{
    // The condition also does work: each check switches attacking off, the last one included, so
    // it stays off while the prompt is first read.
    co_await engine::Until([this] {
        m_playerAttack->SetAttackingEnabled(false);
        return PlayerZ() >= m_shootInstructionsDistance;
    });
    ShowPrompt(*m_nufUI->NUFShoot());
    m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::PlayFirstStageShowShoot);
    // Has to be real time. At a time scale of 0.03, half a second of game time would last almost
    // 17 real seconds.
    co_await engine::RealSeconds(DelayBeforeShooting);
    AwaitNewPress();
    m_playerAttack->SetAttackingEnabled(true);
    // Not for the shot itself: while a grenade is thrown there is none, and the throw waits for the lesson to end.
    co_await engine::Until([this] {
        // Three ways out: the player attacks, something else such as a last chance struggle has
        // hidden the prompt, or the player has run past the hide distance. The last keeps the
        // lesson from lasting for ever.
        return GameContext::Instance()->PlayerInputManager->PlayerInput()->Attacking || !m_shownPrompt ||
               PlayerZ() >= m_shootInstructionsHideDistance;
    });
    HidePrompt();
}

void NUFStepPlayFirstLevel::OnTriggerDown()
{
    m_playerAttack->OnTriggerDownEvent.Remove(this, &NUFStepPlayFirstLevel::OnTriggerDown);
    m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::PlayFirstStageFirstShotFired);
}

engine::Routine NUFStepPlayFirstLevel::TeachSteering()
{
    // Steering is withheld in the same way as attacking above, up to and including the check that
    // ends the wait.
    co_await engine::Until([this] {
        m_playerMovement->SetHorizontalMovementEnabled(false);
        return PlayerZ() >= m_moveInstructionsDistance;
    });
    ShowPrompt(*m_nufUI->NUFMove());
    GameContext::Instance()->PlayerInputManager->PlayerInput()->AwaitNewSteering();
    m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::PlayFirstStageShowMove);
    // Shooting is off until the steering prompt is done, so that only the new control answers it.
    m_playerAttack->SetAttackingEnabled(false);
    co_await engine::RealSeconds(DelayBeforeSteering);
    m_playerMovement->SetHorizontalMovementEnabled(true);
    co_await engine::Until([this] {
        const float steering = GameContext::Instance()->PlayerInputManager->PlayerInput()->HorizontalInput;
        // Steering in the pause menu does not count as an answer.
        return (std::abs(steering) >= SteeringThatCounts && !m_hud->IsPaused()) ||
               PlayerZ() >= m_moveInstructionsHideDistance;
    });
    m_playerAttack->SetAttackingEnabled(true);
    HidePrompt();
    m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::PlayFirstStagePlayerMoved);
}

engine::Routine NUFStepPlayFirstLevel::TeachCrate()
{
    co_await engine::Until([this] { return PlayerZ() >= m_crateInstructionsDistance; });
    ShowCratePrompt(true);
    m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::PlayFirstStageShowCrate);
    m_playerAttack->SetCrateContentsOverride(CrateItem::AmmoLarge, {});
    m_playerAttack->SetAttackingEnabled(false);

    // Chosen once, at the moment the lesson begins; it may be null, and so may the pointer below
    // it, in which case the prompt is shown without one.
    const WeaponCrate* crate = NextCrate(PlayerZ());
    const engine::Ref<engine::SceneObject> pointer =
        crate ? crate->GetObject()->FindBelowByTag("NUF/Pointer") : nullptr;
    if (pointer)
        pointer->Parent()->SetActive(true);
    const UIHudNufNodes& nodes = *m_hud->NUFNodes();
    TimeToLook timeToLook(DelayBeforeContinue);
    float seconds = 0.0f;
    // The crate node is the signal that the lesson goes on. It can be switched off by the distance
    // check below, by HideAllPrompts or from outside this class.
    while (nodes.Crate()->ActiveSelf())
    {
        if (pointer)
        {
            // Swings between 1.0 and 1.5, starting at 1.25, with one beat in about 1.26 seconds.
            const float size = 1.25f + 0.25f * std::sin(5.0f * seconds);
            pointer->Transform().SetLocalScale({size, size, size});
        }
        // The button appears once, after the time to look is over, and whatever is held at that
        // moment has to be pressed anew.
        if (!nodes.ContinueButton()->ActiveSelf() && timeToLook.IsOver(PlayerInput::IsAnythingPressed()))
        {
            AwaitNewPress();
            nodes.ContinueButton()->SetActive(true);
        }
        // Closes the prompt for a player who never continues; the loop condition notices it after
        // the next frame.
        if (PlayerZ() >= m_crateAutoResumeDistance)
            ShowCratePrompt(false);
        // Waits at least one frame, without which the loop would never give control back, and then
        // for as long as the pause lasts.
        do
            co_await engine::NextFrame();
        while (!nodes.NUFNode()->ActiveSelf()); // the game is paused
        // Unscaled, as the slowed game would almost stop the pulse. The frames of a pause are not
        // added, apart from the one that ends it.
        seconds += engine::Time::UnscaledDelta();
    }
    m_nufManager->TriggerNUFFunnelEvent(NUFFunnelStep::PlayFirstStageShowCrateTapped);
    if (pointer)
        pointer->Parent()->SetActive(false);
    m_playerAttack->SetAttackingEnabled(true);
    m_hud->ShowMetric(true);
    // If the node was switched off from outside, the pace is still slow and the flag still set,
    // and this call puts both right. After an automatic end it merely repeats.
    ShowCratePrompt(false);
}

/// Whoever was shooting when the lesson came has not read it.
void NUFStepPlayFirstLevel::AwaitNewPress()
{
    GameContext::Instance()->PlayerInputManager->PlayerInput()->LockGamepadStates();
}

void NUFStepPlayFirstLevel::ShowPrompt(engine::SceneObject& prompt)
{
    m_shownPrompt = &prompt;
    prompt.SetActive(true);
    RunPace::SlowDown(m_popupTimeScale, m_sloMoFootstepPitch);
}

void NUFStepPlayFirstLevel::HidePrompt()
{
    // A lesson's own end and HideAllPrompts can both come here; the second finds nothing and
    // leaves the pace alone.
    if (!m_shownPrompt)
        return;
    // Only two prompts are ever shown this way, so what is not the shooting one is the steering
    // one. The object is not switched off here but told to play its exit.
    const bool isShoot = m_shownPrompt.get() == m_nufUI->NUFShoot();
    m_shownPrompt->GetComponent<engine::Animator>()->SetTrigger(isShoot ? "ShootExit" : "MoveExit");
    m_shownPrompt = nullptr;
    RunPace::Restore();
}

void NUFStepPlayFirstLevel::ShowCratePrompt(bool show)
{
    // Off in both cases: a new prompt must start without the button, which TeachCrate brings in
    // after its delay.
    m_hud->NUFNodes()->ContinueButton()->SetActive(false);
    m_hud->NUFNodes()->Crate()->SetActive(show);
    if (show)
        RunPace::SlowDown(m_popupTimeScale, m_sloMoFootstepPitch);
    else
    {
        RunPace::Restore();
        SetCrateStepWillHappen(false);
    }
}

/// A grab and a death have their own pace.
void NUFStepPlayFirstLevel::HideAllPrompts()
{
    HidePrompt();
    // The check matters before the lesson has come: a grab at 200 metres would otherwise clear the
    // flag, though the crate prompt is still ahead.
    if (m_hud->NUFNodes()->Crate()->ActiveSelf())
        ShowCratePrompt(false);
}

float NUFStepPlayFirstLevel::PlayerZ() const
{
    // The run leads along positive z, so this is the distance that all lessons and reports compare
    // with.
    return m_playerMovement->Transform().Position().z;
}
