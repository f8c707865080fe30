#include "tutorial/NUFConditionalManager.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "tutorial/NUFConditionalStep.h"

#include <algorithm>

void NUFConditionalManager::Describe(engine::TypeBuilder<NUFConditionalManager>& type)
{
    type.Field("m_NUFSteps", &NUFConditionalManager::m_NUFSteps);
}

void NUFConditionalManager::ReadSavedStates()
{
    for (const auto& step : m_NUFSteps)
        step->CheckSavedState();
    m_loaded = true;
}

void NUFConditionalManager::OnUpdate()
{
    if (!m_loaded && GameContext::Instance()->PlayerProfile)
        ReadSavedStates();
    if (!m_loaded || (m_currentStep && m_currentStep->IsActive()))
        return;
    const auto next = std::ranges::find_if(
        m_NUFSteps, [](const auto& step) { return !step->IsComplete() && step->AreConditionsMet(); });
    if (next == m_NUFSteps.end())
        return;
    m_currentStep = *next;
    m_currentStep->Execute();
}
