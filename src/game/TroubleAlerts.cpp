/*
 * Shows alerts about damaged files, the save and the online account. Every alert goes through
 * Tell, which ends only when the alert is closed, so callers can wait for the answer. Failures
 * that end the game are noted in m_failure and lead to Quit; the others let the game go on.
 * TellOfSave reports what is known at once and leaves watchers behind for what may come later.
 */
#include "game/TroubleAlerts.h"

#include "base/Text.h"
#include "core/storage/KeyValueStorage.h"
#include "core/views/AlertView.h"
#include "engine/Engine.h"
#include "engine/log/Log.h"
#include "game/GameContext.h"
#include "online/OnlineServiceManager.h"
#include "text/Localisation.h"
#include "ui/UIManager.h"

using Brenzo::Core::Storage::KeyValueStorage;
using engine::Routine;

namespace
{

/// Where an alert costs the player nothing.
bool IsAtRestInMenus()
{
    const UIManager& ui = *GameContext::Instance()->UIManager;
    return ui.GetIntendedPhase() == UIManager::IntendedPhase::Menus && !ui.IsChangingPhase();
}

} // namespace

void TroubleAlerts::EndForDamagedFiles(const std::string& reason)
{
    End(reason, "BOOT_FAILED_MESSAGE");
}

void TroubleAlerts::EndForUnreadableSave(const std::string& reason)
{
    End(reason, "SAVE_UNREADABLE_MESSAGE");
}

void TroubleAlerts::End(const std::string& reason, std::string messageKey)
{
    // The first failure wins: a later one changes neither the noted reason nor the alert, and Quit
    // is asked for once.
    if (m_failure)
        return;
    m_failure = reason;
    StartRoutine(TellAndQuit(std::move(messageKey)));
}

Routine TroubleAlerts::TellAndQuit(std::string messageKey)
{
    // A routine of its own, so that the game ends even if the alert is among what is damaged.
    co_await StartRoutine(Tell("BOOT_FAILED_TITLE", std::move(messageKey), *m_failure));
    engine::Engine::Instance().Quit();
}

Routine TroubleAlerts::TellOfDamagedLevel()
{
    co_await StartRoutine(Tell("LEVEL_FAILED_TITLE", "LEVEL_FAILED_MESSAGE"));
}

Routine TroubleAlerts::TellOfSave()
{
    if (KeyValueStorage::WasFoundDamaged())
        co_await StartRoutine(Tell("SAVE_DAMAGED_TITLE", "SAVE_DAMAGED_MESSAGE"));
    // A failure already known is told now and no watcher starts, so it is not told twice. The
    // watchers are not awaited, since they may wait for the whole session.
    if (KeyValueStorage::WriteFailure())
        co_await StartRoutine(TellOfSavingFailure());
    else
        StartRoutine(WatchSaving());
    StartRoutine(WatchAccount());
}

Routine TroubleAlerts::WatchSaving()
{
    co_await engine::Until([] { return KeyValueStorage::WriteFailure() && IsAtRestInMenus(); });
    co_await TellOfSavingFailure();
}

/// Once for each save, and each account that it loses.
Routine TroubleAlerts::WatchAccount()
{
    constexpr std::string_view Key = OnlineServiceManager::AccountReplacedKey;
    for (;;)
    {
        co_await engine::Until([Key] { return IsAtRestInMenus() && KeyValueStorage::Contains(Key); });
        co_await StartRoutine(Tell("ACCOUNT_REPLACED_TITLE", "ACCOUNT_REPLACED_MESSAGE"));
        // The key goes only after the player has answered, so an alert cut short leaves it in
        // place.
        KeyValueStorage::Remove(Key);
        KeyValueStorage::Flush();
    }
}

Routine TroubleAlerts::TellOfSavingFailure()
{
    return Tell("SAVE_FAILED_TITLE", "SAVE_FAILED_MESSAGE", KeyValueStorage::WriteFailure().value_or(""));
}

Routine TroubleAlerts::Tell(std::string titleKey, std::string messageKey, std::string detail)
{
    // Without an open save the texts have to be set up separately before anything can be
    // translated.
    if (!KeyValueStorage::IsOpen())
        Localisation::InitialiseWithoutSave();
    const std::string title = Localisation::Translate(titleKey);
    const std::string message = Localisation::TranslateWithParameter(messageKey, detail);
    engine::Log::Warning("Alert: " + title + ". " + base::Replace(message, "\n", " "));

    Brenzo::Core::AlertView alert(GetObject());
    alert.ShowAlways(title, message, Localisation::Translate("GENERAL_DONE"));
    // The alert lives in this routine, so the routine has to last as long as the alert is visible.
    co_await engine::Until([&alert] { return !alert.IsVisible(); });
}
