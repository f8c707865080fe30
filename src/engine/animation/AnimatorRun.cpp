/*
 * Keeps the changing side of an animator: one value per controller parameter, at the same index,
 * and one state machine per layer.
 */
#include "engine/animation/AnimatorRun.h"

namespace engine
{

AnimatorRun::AnimatorRun(const AnimatorController& controller) : m_controller(controller)
{
    // Layers are handed m_values while it is still empty; the Reset below fills it before it
    // resets them.
    for (size_t layer = 0; layer < controller.Layers().size(); ++layer)
        m_layers.emplace_back(controller, static_cast<int>(layer), m_values);
    Reset();
}

AnimatorController::Value* AnimatorRun::FindValue(NameHash name)
{
    const std::vector<AnimatorController::Parameter>& parameters = m_controller.Parameters();
    // The position found in the controller's list serves as index into m_values, so both must keep
    // the same order.
    for (size_t i = 0; i < parameters.size(); ++i)
        if (parameters[i].hash == name)
            return &m_values[i];
    return nullptr;
}

void AnimatorRun::ResetTriggers(const std::vector<size_t>& parameters)
{
    for (const size_t parameter : parameters)
        m_values[parameter] = AnimatorController::Trigger();
}

void AnimatorRun::Reset()
{
    ++m_resets;
    m_values.clear();
    for (const AnimatorController::Parameter& parameter : m_controller.Parameters())
        m_values.push_back(parameter.initial);
    for (StateMachine& layer : m_layers)
        layer.Reset();
}

} // namespace engine
