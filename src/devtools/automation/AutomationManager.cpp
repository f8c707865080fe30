/*
 * Plays a list of interface tests as one routine. OnStart starts Run, which waits for each test to
 * end before it turns to the next.
 */
#include "devtools/automation/AutomationManager.h"

#include "engine/log/Log.h"
#include "engine/objects/Objects.h"

namespace ZQ2::Automation
{

void AutomationManager::Describe(engine::TypeBuilder<AutomationManager>& type)
{
    type.Field("m_automationEnabled", &AutomationManager::m_automationEnabled)
        .Field("m_playList", &AutomationManager::m_playList);
}

void AutomationManager::OnCreate()
{
    if (!m_automationEnabled)
        return;
    // A test may load scenes itself, and neither the manager nor a test still to be played may go
    // down with the old scene.
    engine::SurviveSceneLoads(GetObject());
    for (const engine::Ref<UITest>& test : m_playList)
        engine::SurviveSceneLoads(test->GetObject());
}

void AutomationManager::OnStart()
{
    if (m_automationEnabled && !m_playList.empty())
        StartRoutine(Run());
}

engine::Routine AutomationManager::Run()
{
    for (size_t i = 0; i < m_playList.size(); ++i)
    {
        const engine::Ref<UITest> test = m_playList[i];
        engine::Log::Plain("[Automation] Started run " + test->GetType().Name());
        // The routine is started on the test's own component; the manager only waits for it.
        co_await test->StartRoutine(test->StartRun());
        engine::Log::Plain("[Automation] ended run " + test->GetType().Name());
    }
}

} // namespace ZQ2::Automation
