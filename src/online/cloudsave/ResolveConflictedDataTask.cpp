/*
 * Carries out the player's choice as a server task. Start fetches the service and either resolves
 * at once for the backend's save or first brings the local one up to date; the service's callback
 * then sets CurrentState to success or failure. Finish hands the status of a failure to the
 * machine.
 */
#include "online/cloudsave/ResolveConflictedDataTask.h"

#include "game/GameContext.h"
#include "online/OnlineServiceManager.h"
#include "online/cloudsave/CloudSaveHelper.h"
#include "online/orbalt/services/PrivateUserStateService.h"

using Brenzo::Orbalt::Error;
using Brenzo::Orbalt::RequestStatus;
using Brenzo::Orbalt::Services::PrivateUserStateService;
using Brenzo::Orbalt::Tasks::ServerTaskMachine;

void ResolveConflictedDataTask::Start(ServerTaskMachine& machine)
{
    ServerTask::Start(machine);
    const OnlineServiceManager& online = *GameContext::Instance()->OnlineServiceManager;
    m_privateUserStateService = online.GetService<PrivateUserStateService>();
    // Taking the backend's save needs no fresh local one, so neither the check for Ready nor the
    // update is made.
    if (m_chosenSource == CloudSaveDataSource::Orbalt)
        return Resolve(machine);
    if (!online.Ready())
        return Fail(Error::LoginIncorrect, "Must be logged in to resolve conflict.");
    // Read before the update below, so the decision rests on how things stood when the task
    // started.
    const auto state = m_privateUserStateService->CurrentSyncState;
    CloudSaveHelper::UpdateLocalPrivateUserStateData(m_privateUserStateService->ServerData());
    if (state == PrivateUserStateService::SyncState::ConflictedLocal ||
        state == PrivateUserStateService::SyncState::ConflictedServer)
        Resolve(machine);
    else
        CurrentState = State::Success; // both have come to agree meanwhile
}

void ResolveConflictedDataTask::Resolve(ServerTaskMachine& machine)
{
    using Choice = PrivateUserStateService::ResolveChoice;
    // Client and Cloud both count as the client's side here. The callback holds a plain this, so
    // it returns before touching the task once the machine has gone.
    m_privateUserStateService->Resolve(
        m_chosenSource == CloudSaveDataSource::Orbalt ? Choice::Server : Choice::Client,
        [this, alive = machine.weak_from_this()](const PrivateUserStateService::SynchroniseResult& result) {
            if (alive.expired())
                return;
            if (result.Success)
                CurrentState = State::Success;
            else
                Fail(Error::UserStateConflicted, "Failed to resolve PrivateUserState conflict.");
        });
}

void ResolveConflictedDataTask::Fail(Error error, const char* description)
{
    m_requestStatus = RequestStatus(error, description, RequestStatus::NoHttpStatus);
    CurrentState = State::Failure;
}

void ResolveConflictedDataTask::Finish(ServerTaskMachine& machine)
{
    ServerTask::Finish(machine);
    machine.RelevantRequestStatus = m_requestStatus;
}
