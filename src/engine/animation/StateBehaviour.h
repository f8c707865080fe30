#pragma once

#include "engine/animation/NameHash.h"
#include "engine/types/Type.h"

#include <string_view>

namespace engine
{

class Animator;

/// Where one layer of an animator is.
struct AnimatorState
{
    std::string_view name; // as long as the animator has its controller
    NameHash hash = 0u;
    float normalisedTime = 0.0f; // 1 is one length; it counts loops, and a state that does not loop stays at 1
    float length = 0.0f;         // seconds at speed 1

    bool Is(NameHash other) const { return hash == other; }
};

/// Behaviour that a controller attaches to a state. Each animator has its own instance, which lives as long as the
/// animator has that controller. It may switch off or destroy the animator's object; a state that ends that way is not
/// exited.
class StateBehaviour
{
    ENGINE_RECORD_ROOT(StateBehaviour)

public:
    virtual void OnStateEnter([[maybe_unused]] Animator& animator, [[maybe_unused]] const AnimatorState& state) {}
    /// In every frame between those of entry and exit.
    virtual void OnStateUpdate([[maybe_unused]] Animator& animator, [[maybe_unused]] const AnimatorState& state) {}
    virtual void OnStateExit([[maybe_unused]] Animator& animator, [[maybe_unused]] const AnimatorState& state) {}
};

} // namespace engine
