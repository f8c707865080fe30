#pragma once

#include "engine/objects/Component.h"

#include <vector>

class NUFConditionalStep;

/// Runs steps of the tutorial when their conditions hold, whatever step the player is at: the first of its list that
/// can, one at a time. It lies on the object of the NUFManager, as do its steps.
class NUFConditionalManager : public engine::Component
{
    ENGINE_TYPE(NUFConditionalManager, engine::Component)

protected:
    void OnUpdate() override;

private:
    void ReadSavedStates();

    std::vector<engine::Ref<NUFConditionalStep>> m_NUFSteps;
    engine::Ref<NUFConditionalStep> m_currentStep; // that began last
    bool m_loaded = false;                         // the profile comes later than this
};
