#pragma once

#include "online/orbalt/RequestStatus.h"
#include "online/orbalt/User.h"
#include "online/orbalt/tasks/ServerTask.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Brenzo::Orbalt::Tasks
{

/// What the tasks of a conversation tell each other.
struct MetaData
{
    UserPtr user;
    std::string service; // the kind of sign-in
    std::string token;
};

/// Walks a graph of tasks, one step a frame, and tells at its end how it went.
class ServerTaskMachine : public std::enable_shared_from_this<ServerTaskMachine>
{
public:
    enum class Result : int32_t
    {
        Success,
        Failure,
        Undetermined,
    };
    using TaskPtr = std::shared_ptr<ServerTask>;
    using Finished = std::function<void(ServerTaskMachine&)>;

    /// The first task ever added is the one to start with.
    void AddServerTask(TaskPtr task);
    void AddServerTasks(const std::vector<TaskPtr>& tasks);
    /// Each leads to the next when it succeeds.
    void AddLinearSuccessServerTasks(const std::vector<TaskPtr>& tasks);
    static void LinkServerTask(ServerTask& source, ServerTask* onSuccess, ServerTask* onFailure);

    /// By the runner, or by whoever calls Update.
    void Begin(Finished finished, MetaData metaData = {}, bool runByRunner = true);
    void Update();

    Result TaskResult = Result::Undetermined;
    MetaData MachineMetaData;
    std::optional<RequestStatus> RelevantRequestStatus; // of the last sign-in

private:
    std::vector<TaskPtr> m_allTasks;
    ServerTask* m_currentTask = nullptr;
    Finished m_onFinished;
};

} // namespace Brenzo::Orbalt::Tasks
