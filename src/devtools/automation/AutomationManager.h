#pragma once

#include "devtools/automation/UITest.h"

#include <vector>

namespace ZQ2::Automation
{

/// Plays tests of the interface inside the running game, one after the other. Only scenes that developers make for it
/// hold one. A test that fails is in the log, and the next one has its turn.
class AutomationManager : public engine::Component
{
    ENGINE_TYPE(AutomationManager, engine::Component)

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    engine::Routine Run();

    bool m_automationEnabled = false;
    std::vector<engine::Ref<UITest>> m_playList;
};

} // namespace ZQ2::Automation
