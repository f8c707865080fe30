#pragma once

#include "profile/ProfileKeys.h"
#include "tutorial/NUFStepBase.h"

#include <vector>

class NUFCondition;

/// A step that a NUFConditionalManager can run as well, once its conditions hold. The save remembers that it is done.
class NUFConditionalStep : public NUFStepBase
{
    ENGINE_TYPE(NUFConditionalStep, NUFStepBase)

public:
    static constexpr ProfileKeys::IndexedKey ProfileKeyContextualStepDoneFormat{"NUFConditionalStepDone_{0,2:00}"};

    NUFStep GetNUFStep() const override { return NUFStep::BlueprintsInfo; }

    void CheckSavedState();
    bool AreConditionsMet() const;
    bool IsComplete() const { return m_isComplete; }
    /// Between the next two.
    bool IsActive() const { return m_isActive; }
    virtual void Execute();
    virtual void Complete();
    std::string GetProfileKey() const { return ProfileKeyContextualStepDoneFormat(m_conditionalNUFStepIndex); }

private:
    int m_conditionalNUFStepIndex = 0; // its own
    std::vector<engine::Ref<NUFCondition>> m_triggerConditions;

    bool m_isComplete = false;
    bool m_isActive = false;
};
