#pragma once

#include "engine/animation/StateMachine.h"

#include <vector>

namespace engine
{

/// An animator's way through its controller: parameters and layers as they are now.
class AnimatorRun
{
public:
    explicit AnimatorRun(const AnimatorController& controller);

    /// Of this name and kind; none when the controller has no such parameter.
    template <typename T>
    T* Find(NameHash name)
    {
        AnimatorController::Value* value = FindValue(name);
        return value ? std::get_if<T>(value) : nullptr;
    }
    AnimatorController::Value* FindValue(NameHash name);

    std::vector<StateMachine>& Layers() { return m_layers; }

    void ResetTriggers(const std::vector<size_t>& parameters);
    void Reset();
    /// How often it was reset: what was due before is not called any more.
    int Resets() const { return m_resets; }

private:
    const AnimatorController& m_controller;
    AnimatorValues m_values;
    std::vector<StateMachine> m_layers;
    int m_resets = 0;
};

} // namespace engine
