/*
 * Ties a tip to one index, from which both its kill switch and its done flag in the profile are
 * derived. A tip is enabled while its switch allows it and the flag is not set; finishing sets the
 * flag, and that keeps it off from then on.
 */
#include "tutorial/tips/NUFContextualStepBase.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "profile/PlayerProfile.h"
#include "tutorial/NUFKillSwitches.h"
#include "tutorial/NUFManager.h"

void NUFContextualStepBase::Describe(engine::TypeBuilder<NUFContextualStepBase>& type)
{
    type.Field("m_contextualNUFStepIndex", &NUFContextualStepBase::m_contextualNUFStepIndex);
}

bool NUFContextualStepBase::ShouldEnable() const
{
    const std::string killSwitch =
        std::string(NUFKillSwitches::ContextualPrefix) + std::to_string(m_contextualNUFStepIndex);
    return NUFKillSwitches::IsFeatureEnabled(killSwitch) &&
           !GameContext::Instance()->PlayerProfile->GetValue(GetProfileKey()).ToBoolean();
}

std::string NUFContextualStepBase::GetProfileKey() const
{
    return ProfileKeyContextualStepDoneFormat(m_contextualNUFStepIndex);
}

bool NUFContextualStepBase::IsLockedByStep(bool (NUFStepBase::*lock)() const) const
{
    // Without a manager or a current step nothing is locked.
    const NUFStepBase* step = m_nufManager ? m_nufManager->CurrentStep() : nullptr;
    return step && (step->*lock)();
}

void NUFContextualStepBase::SkipStep(NUFManager& nufManager, PlayerProfile& playerProfile, bool)
{
    // The caller's flag is ignored and true is passed on.
    NUFStepBase::SkipStep(nufManager, playerProfile, true);
    Cleanup();
}

void NUFContextualStepBase::SetNUFDone()
{
    // Stored before Cleanup, which is virtual and may clear members of the derived tip.
    m_playerProfile->SetValue(GetProfileKey(), true);
    m_playerProfile->Flush();
    Cleanup();
}
