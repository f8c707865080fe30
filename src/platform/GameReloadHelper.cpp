#include "platform/GameReloadHelper.h"

#include "base/StandIn.h"
#include "core/storage/KeyValueStorage.h"
#include "engine/log/Log.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "platform/MultiProfileManager.h"
#include "presentation/Audio.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "text/Localisation.h"
#include "tutorial/NUFManager.h"
#include "tutorial/NUFStep.h"
#include "ui/UIManager.h"

using Brenzo::Core::Storage::KeyValueStorage;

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

void ShowLoadingScreen()
{
    GameContext::Instance()->UIManager->EnableLoadingScreen(true, false, false);
}

} // namespace

engine::Routine GameReloadHelper::TriggerReset()
{
    engine::Log::Plain("GameReloadHelper: TriggerReset");
    co_await engine::NextFrame();
    MultiProfileManager::ShowProfileMenu(false);
    co_await engine::RealSeconds(0.5f);
    if (s_isReloading)
        co_return;
    s_isReloading = true;
    co_await engine::Until(&GameContext::Initialised);
    do
        co_await Safely(SwitchPlayer());
    while (!IsSaveOfPresentPlayer());
    co_await Safely(ReloadScene());
    EndReset();
}

engine::Routine GameReloadHelper::SwitchPlayer()
{
    const auto game = GameContext::Instance();
    game->PlayerProfile->PauseProfileWrites(true);
    OpenSave();
    game->PlayerProfile->ResetDefaults();
    LoadLanguage();
    STAND_IN // the backend's services forget the player before
        co_await MultiProfileManager::SignInToOrbalt();
    if (const UserProfilePtr profile = MultiProfileManager::CurrentUserProfile(); profile && profile->OrbaltUser)
        co_await WaitForProfileSync();
    Audio::ApplyCurrentMuteSettings();
}

void GameReloadHelper::OpenSave()
{
    s_openProfile = MultiProfileManager::CurrentUserProfile();
    KeyValueStorage::Instance().CreateAndInitialiseJournal();
}

bool GameReloadHelper::IsSaveOfPresentPlayer()
{
    const UserProfilePtr present = MultiProfileManager::CurrentUserProfile();
    return !present || !s_openProfile || present->ProfileFilePath == s_openProfile->ProfileFilePath;
}

void GameReloadHelper::EndReset()
{
    const auto game = GameContext::Instance();
    game->PlayerProfile->ClearPendingWrites();
    while (game->PlayerProfile->ProfileWritesPaused()) // whoever else paused them did so for the player before
        game->PlayerProfile->PauseProfileWrites(false);
    game->NUFManager->Restart();
    s_isReloading = false;
}

engine::Routine GameReloadHelper::WaitForProfileSync()
{
    STAND_IN // nothing is in the cloud yet
        co_return;
}

engine::Routine GameReloadHelper::ReloadScene()
{
    engine::Log::Plain("GameReloadHelper: ReloadScene");
    co_await engine::NextFrame();
    const int step = GameContext::Instance()->PlayerProfile->GetValue(ProfileKeys::NUFStep).ToInt32();
    co_await (step < 1 ? LaunchIntoGameCoroutine() : ReloadUI());
}

engine::Routine GameReloadHelper::ReloadUI()
{
    engine::Log::Plain("GameReloadHelper: ReloadUI");
    co_await GameContext::Instance()->UIManager->Reload("Hub");
    engine::Time::SetScale(1.0f);
}

engine::Routine GameReloadHelper::LaunchIntoGameCoroutine()
{
    engine::Log::Plain("GameReloadHelper: LaunchIntoGameCoroutine");
    ShowLoadingScreen();
    co_await engine::RealSeconds(0.1f); // a paused run has stopped the other clock
    GameContext::Instance()->UIManager->Trigger("ForceIntoGame");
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
