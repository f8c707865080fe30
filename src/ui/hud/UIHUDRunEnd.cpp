#include "content/CharacterData.h"
#include "content/zombies/ZombieAnimationSet.h"
#include "engine/animation/Animator.h"
#include "engine/controls/Canvas.h"
#include "engine/controls/Images.h"
#include "engine/picture/Camera.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "game/RunOutcome.h"
#include "game/RunState.h"
#include "game/StaticGameEventHub.h"
#include "game/WorldManager.h"
#include "liveops/challenges/ChallengeManager.h"
#include "liveops/daily/DailyModeManager.h"
#include "liveops/events/SurvivalEventManager.h"
#include "platform/GameReloadHelper.h"
#include "player/attacking/PlayerAttack.h"
#include "presentation/cutscenes/CutsceneManager.h"
#include "presentation/cutscenes/GameEndCutsceneManager.h"
#include "presentation/sound/Audio.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/run/PauseMenu.h"
#include "text/Localisation.h"
#include "text/SmartText.h"
#include "ui/ScreenNames.h"
#include "ui/UIManager.h"
#include "ui/hud/RetryPopup.h"
#include "ui/hud/UIHUD.h"
#include "ui/hud/UIHudNufNodes.h"
#include "ui/loading/LoadingScreenTipManager.h"
#include "ui/popups/PopupGeneralMessage.h"
#include "utils/scene/AnimatorExtensions.h"
#include "utils/scene/AssetMemory.h"

using engine::Colour;

namespace
{

void SetShown(engine::CanvasGroup& group, bool show)
{
    group.SetAlpha(show ? 1.0f : 0.0f);
    group.SetInteractable(show);
    group.SetBlocksTouches(show);
}

/// For good: the cameras go with the level.
void StopDrawingTheWorld()
{
    for (engine::Camera* camera : engine::Camera::All())
    {
        camera->SetCullingMask(0);
        camera->SetClear(engine::CameraClear::DepthOnly);
    }
}

} // namespace

// Pause

bool UIHUD::IsPaused() const
{
    return m_pauseMenu->GetObject()->ActiveSelf();
}

void UIHUD::AttemptToPause()
{
    // The question whether to quit has to be answered before the run goes on.
    if (MayPause() || (IsPaused() && !GameContext::Instance()->UIManager->IsCurrentStatePopup()))
        PauseButtonOnClick();
}

void UIHUD::PauseButtonOnClick()
{
    if (IsPaused())
        UnpauseGame();
    else
        PauseGame();
}

void UIHUD::ShowDisplay(bool show) const
{
    SetShown(*m_UI->GetComponent<engine::CanvasGroup>(), show);
    if (auto* controls = m_inputNode->GetComponent<engine::CanvasGroup>())
        SetShown(*controls, show);
}

void UIHUD::PauseGame()
{
    const auto game = GameContext::Instance();
    if (!m_worldManager || !m_worldManager->m_inited || IsPaused() || GameReloadHelper::IsBetweenPlayers() ||
        (game->CutsceneManager && game->CutsceneManager->IsPlayingCutscene()))
        return;
    ShowDisplay(false);
    Audio::PauseSoundEvent(Audio::Environment, true);
    m_nufNodes->SetEnabled(false);
    m_pauseMenu->Init();
    m_pauseMenu->GetObject()->SetActive(true);
    UpdatePauseButton();
    engine::Time::SetScale(0.0f);
    OnPauseMenuShown.Raise(true);
}

void UIHUD::UnpauseGame()
{
    m_pauseMenu->OnDismiss();
    m_pauseMenu->GetObject()->SetActive(false);
    OnPauseMenuShown.Raise(false);
    m_countingDown = true;
    m_unpauseCountdown->SetActive(true);
    m_unpauseCountdownAnimator->SetTrigger("StartCountdown");
}

void UIHUD::SetPace(float timeScale)
{
    m_pace = timeScale;
    if (!IsTimeHeld())
        engine::Time::SetScale(timeScale);
}

void UIHUD::OnUnpauseCountdownComplete()
{
    m_countingDown = false;
    ShowDisplay(true);
    Audio::PauseSoundEvent(Audio::Environment, false);
    m_nufNodes->SetEnabled(true);
    UpdatePauseButton();
    m_weaponSwapAnimator->SetInt("EquippedWeaponIndex", m_currentWeapon);
    if (m_numGrenades > 0.0f)
        ExtensionMethods::SetInteger(m_grenadeAnimators, "GrenadeStatus", 1);
}

void UIHUD::OnAppPause(bool paused)
{
    if (paused)
        PauseWhenLeft();
}

void UIHUD::OnAppFocus(bool focused)
{
    if (!focused)
        PauseWhenLeft();
}

void UIHUD::PauseWhenLeft()
{
    if (MayPause() && !m_retryPopup->GetObject()->ActiveSelf() && Utils::IsPlayerActive())
        PauseGame();
}

// The end of the run

float UIHUD::FadeToBlackLength() const
{
    const float own = m_characterData ? m_characterData->m_deathDelayLengthOverride : -1.0f;
    return own >= 0.0f ? own : m_fadeToBlackLength;
}

float UIHUD::DeathPostFadeLength() const
{
    const float own = m_characterData ? m_characterData->m_deathPostFadeHoldOverride : -1.0f;
    return own >= 0.0f ? own : m_deathPostFadeLength;
}

void UIHUD::ShowGameOver(bool show, bool skipFade, const ZombieAnimationSet* zombieAnims, int deathIndex)
{
    if (m_gameOverText)
        m_gameOverText->SetEnabled(show);
    if (show)
        FadeAndExitGame(false, skipFade, zombieAnims, deathIndex);
}

void UIHUD::FadeAndExitGame(bool playerWon, bool skipFade, const ZombieAnimationSet* zombieAnims, int deathIndex,
                            bool skipEvents)
{
    m_playerWon = playerWon;
    if (!skipEvents)
        OnPlayerDeath.Raise();
    OnRunOver.Raise(playerWon);
    float fadeLength = FadeToBlackLength();
    Colour colour = Colour::Black();
    if (zombieAnims)
    {
        fadeLength = zombieAnims->GetFadeOutTimeForDeathAnim(deathIndex, fadeLength);
        colour = zombieAnims->m_fadeOutOnKillColor;
    }
    StartRoutine(FadeAndExit(skipFade, fadeLength, DeathPostFadeLength(), colour));
}

void UIHUD::CoverWithBlack() const
{
    m_blackScreen->SetEnabled(true);
    m_blackScreen->FadeAlpha(1.0f, 0.0f);
}

engine::Routine UIHUD::FadeAndExit(bool skipFade, float fadeLength, float holdLength, Colour colour)
{
    const auto game = GameContext::Instance();
    if (!skipFade)
    {
        m_blackScreen->SetColour(colour);
        m_blackScreen->SetEnabled(true);
        m_blackScreen->FadeAlpha(0.0f, 0.0f);
        m_blackScreen->FadeAlpha(1.0f, fadeLength);
        co_await engine::Seconds(fadeLength + holdLength);
    }
    if (game->GameEndCutsceneManager && m_playerProfile->GetValue(ProfileKeys::RunResult).ToInt32() == RunOutcome::Won)
    {
        CoverWithBlack();
        game->GameEndCutsceneManager->StartCutscene();
        co_await engine::Until([cutscene = game->GameEndCutsceneManager] { return !cutscene->CutscenePlaying(); });
    }
    if (ShouldOfferRetry())
    {
        CoverWithBlack();
        StopDrawingTheWorld();
        StaticGameEventHub::InvokeRetryPopupShown();
        m_retryPopup->GetObject()->SetActive(true);
        m_retryPopup->Init();
        co_return;
    }
    Audio::PlaySoundEvent(Audio::LoadMenuMusic);
    game->LoadingScreenTipManager->ForceChangePhase(Constants::MenuPhaseName);
    game->UIManager->EnableLoadingScreen(true, false, false);
    if (!skipFade)
        co_await engine::Seconds(1.0f);
    ExitGame();
}

bool UIHUD::CanRestart() const
{
    const GameMode mode = m_playerProfile->GetCurrentGameMode();
    const bool isStory = mode == GameMode::Story ||
                         (mode == GameMode::Event && GameContext::Instance()->SurvivalEventManager->IsSideStoryEvent());
    return isStory && m_deathExitTriggerOverride.empty();
}

bool UIHUD::ShouldOfferRetry() const
{
    return CanRestart() && m_playerProfile->GetValue(ProfileKeys::RunResult).ToInt32() == RunOutcome::Lost;
}

void UIHUD::ExitGame()
{
    const auto game = GameContext::Instance();
    OnRunExit.Raise();
    game->InGameEventHub.InvokeRunExit();
    m_playerProfile->OnExitGame();
    engine::Time::SetScale(1.0f);
    Utils::InitiateTheDestructionHack(m_playerAttack->GetObject());
    game->UIManager->Trigger(GetGameExitTrigger());
}

std::string UIHUD::GetGameExitTrigger() const
{
    const GameMode mode = m_playerProfile->GetCurrentGameMode();
    if (mode == GameMode::Daily)
        return "ExitGameDailyWin";
    const bool isEvent = mode == GameMode::Event;
    if (m_playerWon)
    {
        if (m_playerProfile->GetValue(ProfileKeys::RunEndGameCutsceneNumToShow).ToInt32() >= 1)
            return "ExitGameLose";
        return isEvent ? "ExitGameEventWin" : "ExitGameWin";
    }
    if (!m_deathExitTriggerOverride.empty())
        return m_deathExitTriggerOverride;
    return isEvent ? "ExitGameEventLose" : "ExitGameLose";
}

std::string UIHUD::ExitWarning() const
{
    const bool isDaily = m_playerProfile->GetCurrentGameMode() == GameMode::Daily;
    // After midnight the day's goals are still paid, but no board takes the result.
    if (!m_deathExitTriggerOverride.empty() || (isDaily && DailyModeManager::IsDayOfRunOver()))
        return "";
    return Localisation::Translate(isDaily ? "DAILY_QUIT_RUN_CONFIRMATION" : "CORVANE_QUIT_RUN_CONFIRMATION");
}

void UIHUD::InGameExit()
{
    const auto inCapitals = [](std::string_view key) {
        return Localisation::GetCurrentCulture().ToUpper(Localisation::Translate(key));
    };
    PopupGeneralMessage::LaunchAsUserConfirmationMessage(Localisation::Translate(ExitName()), ExitWarning(),
                                                         inCapitals("KEEP_RUNNING"), inCapitals(ExitName()),
                                                         [display = engine::Ref<UIHUD>(this)] {
                                                             if (display)
                                                                 display->OnExitButtonPressed();
                                                         });
}

void UIHUD::OnExitButtonPressed()
{
    m_playerProfile->SetValue(ProfileKeys::RunResult, RunOutcome::Left);
    if (m_playerProfile->GetCurrentGameMode() == GameMode::Event)
        GameContext::Instance()->SurvivalEventManager->RunFailed();
    if (const auto& challenges = m_worldManager->m_challengeManager)
        challenges->OnRunOver(false);
    FadeAndExitGame(false, true, nullptr, -1, true);
}

void UIHUD::Restart()
{
    if (IsPaused()) // after a death, that has been told
        OnRunOver.Raise(false);
    RetryRun();
    GameContext::Instance()->UIManager->Trigger("Retry");
}
