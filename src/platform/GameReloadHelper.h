#pragma once

#include "engine/routines/Routine.h"
#include "platform/profiles/UserProfile.h"

/// Swaps all that belongs to a player when another one takes over: save, language, account, messages, screen.
class GameReloadHelper
{
public:
    /// A second one during the first does nothing: the first begins anew when its player is no longer the present one.
    static engine::Routine TriggerReset();
    static bool IsReloading() { return s_isReloading; }
    /// Also in the moment before.
    static bool IsSwitching() { return s_isReloading || s_willReload; }
    /// The next one's save is open, but the screens of the one before are still there: whatever is written is dropped.
    static bool IsBetweenPlayers() { return s_isBetweenPlayers; }
    /// Somebody takes over, whose tutorial and prizes have not begun yet.
    static bool IsNextPlayerToCome();

    /// Until the save in the cloud and the one on the device agree, unless the device stays offline.
    static engine::Routine WaitForProfileSync();
    /// To the hub, or into the first run of a player who has not played yet.
    static engine::Routine ReloadScene();
    static engine::Routine ReloadUI();
    static engine::Routine LaunchIntoGameCoroutine();
    /// The player's choice, else what their profile says.
    static void LoadLanguage();

private:
    static engine::Routine SwitchPlayer();
    static engine::Routine SignIn();
    static engine::Routine SignInNext();
    static engine::Routine ApplySave();
    static void WelcomePlayer();

    static inline bool s_isReloading = false;
    static inline bool s_willReload = false;
    static inline bool s_isBetweenPlayers = false;
    static inline bool s_hasWelcomed = false; // the player to whom the present switch leads
};
