#include "tutorial/NUFConditionalStep.h"

#include "core/log/Log2.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "profile/PlayerProfile.h"
#include "tutorial/NUFCondition.h"
#include "tutorial/NUFManager.h"

#include <algorithm>

void NUFConditionalStep::Describe(engine::TypeBuilder<NUFConditionalStep>& type)
{
    type.Field("m_conditionalNUFStepIndex", &NUFConditionalStep::m_conditionalNUFStepIndex)
        .Field("m_triggerConditions", &NUFConditionalStep::m_triggerConditions);
}

void NUFConditionalStep::CheckSavedState()
{
    if (!m_playerProfile)
        m_playerProfile = GameContext::Instance()->PlayerProfile;
    m_playerProfile->AddValueDefault(GetProfileKey(), false);
    m_isComplete = m_playerProfile->GetValue(GetProfileKey());
}

bool NUFConditionalStep::AreConditionsMet() const
{
    return std::ranges::all_of(m_triggerConditions, [](const auto& condition) { return condition->IsConditionMet(); });
}

void NUFConditionalStep::Execute()
{
    m_isActive = true;
    Log2::Log(LogLevel::Error, Log2::Platform, "NUF Step Executed"); // no filter hides it
    Init(*GetComponent<NUFManager>(), *GameContext::Instance()->PlayerProfile);
}

/// It goes on listening: what it began may not be over.
void NUFConditionalStep::Complete()
{
    m_isComplete = true;
    m_isActive = false;
    m_playerProfile->SetValue(GetProfileKey(), true);
    m_playerProfile->Flush();
}
