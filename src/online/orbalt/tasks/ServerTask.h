#pragma once

#include "base/Enum.h"

#include <cstdint>

namespace Brenzo::Orbalt::Tasks
{

class ServerTaskMachine;

/// One step of a conversation with the backend. It tells how it ended by its state, at once or later.
class ServerTask
{
public:
    enum class State : int32_t
    {
        Inactive,
        Active,
        Success,
        Failure,
    };
    ENUM_NAMES_IN_CLASS(State, Inactive, Active, Success, Failure)

    ServerTask() = default;
    ServerTask(const ServerTask&) = delete;
    ServerTask& operator=(const ServerTask&) = delete;
    virtual ~ServerTask() = default;

    virtual void Start(ServerTaskMachine&) { CurrentState = State::Active; }
    virtual void Update(ServerTaskMachine&) {}
    virtual void Finish(ServerTaskMachine&) { CurrentState = State::Inactive; }

    State CurrentState = State::Inactive;
    ServerTask* OnSuccess = nullptr; // what follows; none ends the conversation
    ServerTask* OnFailure = nullptr;
};

} // namespace Brenzo::Orbalt::Tasks
