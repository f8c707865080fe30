/*
 * Keeps the begun machines in a list that shares ownership, so a caller may let go of a machine
 * after Begin.
 */
#pragma once

#include "core/components/Singleton.h"
#include "online/orbalt/tasks/ServerTaskMachine.h"

#include <memory>
#include <vector>

namespace Brenzo::Orbalt::Tasks
{

/// Moves conversations on, one step a frame.
class ServerTaskMachineRunner : public Core::Singleton<ServerTaskMachineRunner>
{
    ENGINE_TYPE_PLAIN(ServerTaskMachineRunner, engine::Component)

public:
    // Joins at the end of the list, so a call made during OnUpdate is still served in that pass.
    void RunTaskMachine(std::shared_ptr<ServerTaskMachine> machine) { m_machines.push_back(std::move(machine)); }

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    std::vector<std::shared_ptr<ServerTaskMachine>> m_machines;
};

} // namespace Brenzo::Orbalt::Tasks
