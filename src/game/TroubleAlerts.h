#pragma once

#include "core/components/SingletonBehaviour.h"
#include "engine/routines/Routine.h"

#include <optional>
#include <string>

/// Tells the player when something is wrong with the game's files or with the save. It needs neither the save nor any
/// bundle but the built-in one.
class TroubleAlerts final : public Brenzo::Core::SingletonBehaviour<TroubleAlerts>
{
    ENGINE_TYPE_PLAIN(TroubleAlerts, engine::Component)

public:
    // There is no way on: the game ends when the player has read why.
    void EndForDamagedFiles(const std::string& reason);
    void EndForUnreadableSave(const std::string& reason);
    /// Why the game could not go on; none as long as it can.
    const std::optional<std::string>& Failure() const { return m_failure; }

    // These end when the player has answered.
    engine::Routine TellOfDamagedLevel();
    /// What opening the save brought to light. Should saving fail later, or the account be lost, that is told in the
    /// menus.
    engine::Routine TellOfSave();

private:
    void End(const std::string& reason, std::string messageKey);
    engine::Routine TellAndQuit(std::string messageKey);
    engine::Routine WatchSaving();
    engine::Routine WatchAccount();
    engine::Routine TellOfSavingFailure();
    /// The detail fills the gap in the message.
    engine::Routine Tell(std::string titleKey, std::string messageKey, std::string detail = {});

    std::optional<std::string> m_failure;
};
