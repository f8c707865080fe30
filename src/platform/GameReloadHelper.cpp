#include "platform/GameReloadHelper.h"

#include "core/device/NetworkState.h"
#include "core/storage/KeyValueStorage.h"
#include "engine/log/Log.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "liveops/daily/DailyModeManager.h"
#include "liveops/events/SurvivalEventManager.h"
#include "online/CloudSaveManager.h"
#include "online/OnlineServiceManager.h"
#include "online/orbalt/services/MessagingService.h"
#include "online/orbalt/services/PrivateUserStateService.h"
#include "online/orbalt/services/UserService.h"
#include "online/requests/UserPoll.h"
#include "platform/MultiProfileManager.h"
#include "presentation/sound/Audio.h"
#include "profile/PlayerProfile.h"
#include "profile/prizes/GachaManager.h"
#include "text/Localisation.h"
#include "tutorial/NUFManager.h"
#include "ui/ScreenNames.h"
#include "ui/UIManager.h"
#include "ui/loading/LoadingScreenTipManager.h"
#include "utils/timing/RaisedFlag.h"

using Brenzo::Core::NetworkState;
using Brenzo::Core::Storage::KeyValueStorage;
using Brenzo::Orbalt::Services::MessagingService;
using Brenzo::Orbalt::Services::PrivateUserStateService;
using Brenzo::Orbalt::Services::UserService;

namespace
{

/// A step that fails must not leave the game between two players.
engine::Routine Safely(engine::Routine step)
{
    try
    {
        co_await std::move(step);
    }
    catch (...)
    {
        engine::Log::CurrentException("GameReloadHelper");
    }
}

Brenzo::Orbalt::OrbaltManager* Backend()
{
    const auto online = GameContext::Instance()->OnlineServiceManager;
    return online ? online->OrbaltServer() : nullptr;
}

/// What is still on its way would reach the next player's save.
void RefuseRequestsOfPlayer()
{
    if (auto* backend = Backend())
        backend->RefuseRequestsOfUsers();
}

void ForgetPlayerAtBackend()
{
    if (auto* backend = Backend())
    {
        if (auto* saves = backend->GetService<PrivateUserStateService>())
            saves->Start(*backend, *backend);
        if (auto* messages = backend->GetService<MessagingService>())
            messages->ForgetMessages();
    }
    UserPoll::ForgetCurrentPollAndVote();
    if (CloudSaveManager::Exists())
        CloudSaveManager::Instance()->Clear();
    if (const auto events = GameContext::Instance()->SurvivalEventManager)
        events->ForgetPlayer();
    if (DailyModeManager::Exists())
        DailyModeManager::Instance()->ForgetPlayer();
}

bool IsOffline()
{
    return NetworkState::CurrentState() == NetworkState::Status::Offline;
}

void ShowLoadingScreen(bool show = true)
{
    GameContext::Instance()->UIManager->EnableLoadingScreen(show, false, false);
}

void LogOut()
{
    if (auto* users = Backend() ? Backend()->GetService<UserService>() : nullptr)
        users->Logout();
}

} // namespace

bool GameReloadHelper::IsNextPlayerToCome()
{
    return IsSwitching() && (!s_hasWelcomed || !KeyValueStorage::IsOfCurrentProfile());
}

engine::Routine GameReloadHelper::TriggerReset()
{
    engine::Log::Plain("GameReloadHelper: TriggerReset");
    {
        if (!s_isReloading)
            s_hasWelcomed = false;
        const RaisedFlag coming(s_willReload);
        co_await engine::NextFrame();
        MultiProfileManager::ShowProfileMenu(false);
        co_await engine::RealSeconds(0.5f);
    }
    if (s_isReloading)
        co_return;
    const RaisedFlag reloading(s_isReloading);
    co_await engine::Until(&GameContext::Initialised);
    UIManager& ui = *GameContext::Instance()->UIManager;
    do // another player may take over at any step
    {
        co_await Safely(SwitchPlayer());
        if (!KeyValueStorage::IsOfCurrentProfile())
            continue;
        co_await engine::Until([&ui] { return !ui.IsChangingPhase(); }); // the one before was on the way somewhere
        const engine::Subscription screensGone =
            ui.OnPhaseChangeScenesUnloaded.Add([](std::string_view, bool, std::string_view) { WelcomePlayer(); });
        co_await Safely(ReloadScene());
        co_await engine::Until([&ui] { return !s_isBetweenPlayers || !ui.IsChangingPhase(); }); // a run only begins
    } while (!KeyValueStorage::IsOfCurrentProfile());
    WelcomePlayer();
}

engine::Routine GameReloadHelper::SwitchPlayer()
{
    const auto game = GameContext::Instance();
    co_await engine::Until([game] { return !game->UIManager->IsChangingPhase(); });
    if (const auto world = game->WorldManager; world && !world->m_loaded)
        world->StopAllRoutines();          // or it would load the level of the one before out of the next player's save
    game->UIManager->CloseAllPopups(true); // or the screen below would later look at that
    game->NUFManager->Stop();              // it still leads the player before, and may hold back what is theirs
    game->PlayerProfile->PauseProfileWrites(true);
    s_isBetweenPlayers = true;
    s_hasWelcomed = false;
    RefuseRequestsOfPlayer();
    KeyValueStorage::Instance().CreateAndInitialiseJournal();
    game->PlayerProfile->ResetDefaults();
    game->LoadingScreenTipManager->Sort();
    LoadLanguage();
    ForgetPlayerAtBackend();
    co_await SignIn();
    if (const UserProfilePtr profile = MultiProfileManager::CurrentUserProfile(); profile && profile->OrbaltUser)
        co_await WaitForProfileSync();
    Audio::ApplyCurrentMuteSettings();
}

/// After the player before, whose sign-in may still run.
engine::Routine GameReloadHelper::SignInNext()
{
    co_await engine::Until([] { return !MultiProfileManager::IsSigningIn(); });
    co_await MultiProfileManager::SignInToOrbalt();
}

/// The player looks at the loading screen meanwhile, and the run of the one before stands still.
engine::Routine GameReloadHelper::SignIn()
{
    constexpr float LongestOffline = 6.0f; // seconds
    constexpr float Longest = 20.0f;
    if (!Backend() || !Backend()->HasAddress())
    {
        LogOut();
        co_return;
    }
    ShowLoadingScreen();
    if (GameContext::Instance()->UIManager->CurrentFlowID() == Constants::GameSceneName)
        engine::Time::SetScale(0.0f);
    MultiProfileManager* players = MultiProfileManager::Instance();
    const engine::RoutineHandle signIn = players->StartRoutine(SignInNext());
    const float start = engine::Time::UnscaledGame();
    float lastOnline = start;
    while (signIn.Running())
    {
        co_await engine::NextFrame();
        const float now = engine::Time::UnscaledGame();
        if (!IsOffline())
            lastOnline = now;
        if (now - start < Longest && now - lastOnline < LongestOffline)
            continue;
        players->StopRoutine(signIn);
        MultiProfileManager::StopSigningIn();
        LogOut(); // the player before
        co_return;
    }
}

/// Whatever writes into their save begins here, as at the start of the game.
void GameReloadHelper::WelcomePlayer()
{
    if (!std::exchange(s_isBetweenPlayers, false))
        return;
    s_hasWelcomed = true;
    const auto game = GameContext::Instance();
    game->PlayerProfile->DropPendingWrites();
    while (game->PlayerProfile->ProfileWritesPaused()) // whoever else paused them did so for the player before
        game->PlayerProfile->PauseProfileWrites(false);
    game->NUFManager->Restart();
    game->GachaManager->GiveForgottenPrizes();
}

engine::Routine GameReloadHelper::WaitForProfileSync()
{
    const auto game = GameContext::Instance();
    const engine::Ref<CloudSaveManager> saves = CloudSaveManager::Exists() ? CloudSaveManager::Instance() : nullptr;
    if (!saves || !game->OnlineServiceManager->User() || (!saves->WaitingOnSync() && !saves->HasAnyConflict()))
        co_return;
    while (saves->WaitingOnSync())
    {
        co_await engine::NextFrame();
        for (const float patience : {1.0f, 2.0f, 3.0f})
            if (IsOffline())
                co_await engine::RealSeconds(patience);
        if (IsOffline())
            co_return;
    }
    if (!KeyValueStorage::IsOfCurrentProfile())
        co_return;
    saves->ReloadOnSync = false; // whoever waits goes on to another screen anyway
    if (s_isReloading && saves->HasAnyConflict())
        ShowLoadingScreen(false); // it would hide the question
    co_await Safely(ApplySave());
    co_await engine::NextFrame();
    saves->ReloadOnSync = true;
    if (!s_isBetweenPlayers)
        game->NUFManager->Restart();
    co_await engine::NextFrame();
    co_await engine::NextFrame();
}

/// Where the two saves differ, the player is asked. Whoever takes over meanwhile has no answer to that.
engine::Routine GameReloadHelper::ApplySave()
{
    const engine::Ref<CloudSaveManager> saves = CloudSaveManager::Instance();
    saves->ProcessPendingConflictsOrUpdates();
    co_await engine::Until([saves] { return !saves->IsResolvingConflict() || !KeyValueStorage::IsOfCurrentProfile(); });
}

engine::Routine GameReloadHelper::ReloadScene()
{
    engine::Log::Plain("GameReloadHelper: ReloadScene");
    co_await engine::NextFrame();
    const bool isNew = GameContext::Instance()->NUFManager->BeginsWithFirstRun();
    co_await (isNew ? LaunchIntoGameCoroutine() : ReloadUI());
}

engine::Routine GameReloadHelper::ReloadUI()
{
    engine::Log::Plain("GameReloadHelper: ReloadUI");
    co_await GameContext::Instance()->UIManager->Reload(Constants::PlayerHubScreenName);
    engine::Time::SetScale(1.0f);
}

engine::Routine GameReloadHelper::LaunchIntoGameCoroutine()
{
    engine::Log::Plain("GameReloadHelper: LaunchIntoGameCoroutine");
    ShowLoadingScreen();
    co_await engine::RealSeconds(0.1f); // a paused run has stopped the other clock
    UIManager& ui = *GameContext::Instance()->UIManager;
    if (ui.CurrentFlowID() == Constants::GameSceneName) // no trigger leads there from the run of the player before
        ui.StartRoutine(ui.ChangePhase(Constants::GamePhaseName, Constants::GameSceneName));
    else
        ui.Trigger("ForceIntoGame");
    engine::Time::SetScale(1.0f);
}

void GameReloadHelper::LoadLanguage()
{
    Localisation& texts = *Localisation::Instance();
    texts.Initialise();
    const UserProfilePtr profile = MultiProfileManager::CurrentUserProfile();
    if (!profile)
        return;
    if (KeyValueStorage::Contains(Localisation::PlayerLanguageKey))
        MultiProfileManager::SetLanguage(texts.CurrentLanguage());
    else if (profile->Language != Localisation::UnsupportedLanguage)
        texts.SwitchLanguage(profile->Language, false);
}
