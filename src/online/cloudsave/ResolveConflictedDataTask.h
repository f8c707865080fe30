/*
 * Declares a task made for one choice of source and run by a ServerTaskMachine: Start begins the
 * work, and Finish passes on the outcome.
 */
#pragma once

#include "online/cloudsave/ConflictedCloudSave.h"
#include "online/orbalt/tasks/ServerTaskMachine.h"

namespace Brenzo::Orbalt::Services
{
class PrivateUserStateService;
}

/// Brings the two sides of a conflict to what the player has chosen.
class ResolveConflictedDataTask final : public Brenzo::Orbalt::Tasks::ServerTask
{
public:
    explicit ResolveConflictedDataTask(CloudSaveDataSource chosenSource) : m_chosenSource(chosenSource) {}

    void Start(Brenzo::Orbalt::Tasks::ServerTaskMachine& machine) override;
    void Finish(Brenzo::Orbalt::Tasks::ServerTaskMachine& machine) override;

private:
    void Resolve(Brenzo::Orbalt::Tasks::ServerTaskMachine& machine);
    // Only records the failure; the machine gets the status in Finish.
    void Fail(Brenzo::Orbalt::Error error, const char* description);

    CloudSaveDataSource m_chosenSource;
    std::optional<Brenzo::Orbalt::RequestStatus> m_requestStatus; // none unless it failed
    // Set in Start, which therefore has to come before Resolve.
    Brenzo::Orbalt::Services::PrivateUserStateService* m_privateUserStateService = nullptr;
};
