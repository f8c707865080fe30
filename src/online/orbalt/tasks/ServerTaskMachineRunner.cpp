/*
 * Gives each running machine one Update a frame and drops those that have a result.
 */
#include "online/orbalt/tasks/ServerTaskMachineRunner.h"

#include "engine/objects/Objects.h"

namespace Brenzo::Orbalt::Tasks
{

void ServerTaskMachineRunner::OnCreate()
{
    engine::SurviveSceneLoads(GetObject());
}

void ServerTaskMachineRunner::OnUpdate()
{
    for (size_t i = 0; i < m_machines.size(); ++i) // one may begin another
    {
        // A copy, since a machine begun inside Update may make the vector move its elements.
        const std::shared_ptr<ServerTaskMachine> machine = m_machines[i];
        machine->Update();
    }
    // Erased after the loop, so no index shifts during it.
    std::erase_if(m_machines, [](const std::shared_ptr<ServerTaskMachine>& machine) {
        return machine->TaskResult != ServerTaskMachine::Result::Undetermined;
    });
}

} // namespace Brenzo::Orbalt::Tasks
