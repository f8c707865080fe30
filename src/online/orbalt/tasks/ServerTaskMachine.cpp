/*
 * Runs linked tasks to an end: tasks are added and linked, Begin starts the first, and each Update
 * follows at most one link until a task has no follower for its outcome. m_allTasks owns the
 * tasks, while links and m_currentTask are bare pointers, so a linked task must also be added to
 * the machine.
 */
#include "online/orbalt/tasks/ServerTaskMachine.h"

#include "online/orbalt/tasks/ServerTaskMachineRunner.h"

namespace Brenzo::Orbalt::Tasks
{

void ServerTaskMachine::AddServerTask(TaskPtr task)
{
    m_allTasks.push_back(std::move(task));
}

void ServerTaskMachine::AddServerTasks(const std::vector<TaskPtr>& tasks)
{
    m_allTasks.insert(m_allTasks.end(), tasks.begin(), tasks.end());
}

void ServerTaskMachine::AddLinearSuccessServerTasks(const std::vector<TaskPtr>& tasks)
{
    AddServerTasks(tasks);
    for (size_t i = 1; i < tasks.size(); ++i)
        tasks[i - 1]->OnSuccess = tasks[i].get();
}

void ServerTaskMachine::LinkServerTask(ServerTask& source, ServerTask* onSuccess, ServerTask* onFailure)
{
    source.OnSuccess = onSuccess;
    source.OnFailure = onFailure;
}

void ServerTaskMachine::Begin(Finished finished, MetaData metaData, bool runByRunner)
{
    m_onFinished = std::move(finished);
    TaskResult = Result::Undetermined;
    MachineMetaData = std::move(metaData);
    // At least one task must have been added, since front() of an empty vector is undefined.
    ServerTask* first = m_allTasks.front().get();
    first->Start(*this);
    m_currentTask = first;
    if (runByRunner)
        ServerTaskMachineRunner::Instance()->RunTaskMachine(shared_from_this());
}

void ServerTaskMachine::Update()
{
    using State = ServerTask::State;
    if (!m_currentTask)
        return;
    if (m_currentTask->CurrentState == State::Active)
        m_currentTask->Update(*this);
    // Read again after Update, so a task that ends in this step is also left in this step.
    const State state = m_currentTask->CurrentState;
    if (state != State::Success && state != State::Failure)
        return;

    ServerTask* next = state == State::Failure ? m_currentTask->OnFailure : m_currentTask->OnSuccess;
    // Set before Finish and the callback, so both can see the outcome.
    if (!next)
        TaskResult = state == State::Failure ? Result::Failure : Result::Success;
    m_currentTask->Finish(*this);
    m_currentTask = next;
    // The callback is moved out before its call, so it may call Begin without overwriting the
    // function that is running.
    if (next)
        next->Start(*this); // looked at in the next step
    else if (const Finished finished = std::exchange(m_onFinished, {}))
        finished(*this);
}

} // namespace Brenzo::Orbalt::Tasks
