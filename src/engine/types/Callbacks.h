/*
 * Works out at compile time which callbacks a class overrides and packs the answer into a bit
 * mask. The type of &Self::OnUpdate names the class that declares the member; if that is
 * Component, the bit stays clear. Type::Has later tests the mask with the same Bit function. A new
 * callback needs its value in the enum, its entry in the macro and an On... member in Component.
 */
#pragma once

#include <cstdint>
#include <type_traits>

namespace engine
{

/// What the engine calls on components. Only overridden ones are dispatched, so an idle component costs nothing a
/// frame.
enum class Callback : uint8_t
{
    // The values serve as bit positions in a uint32_t, so there is room for 32 at most.
    Create,
    Enable,
    Start,
    PhysicsStep,
    Update,
    LateUpdate,
    Disable,
    Destroy,
    TriggerEnter,
    TriggerStay,
    TriggerExit,
    Contact,
    CapsuleContact,
    AppPause,
    AppFocus,
    AppQuit,
    BeforeCull,
    AfterRender,
    RenderImage,
};

constexpr uint32_t Bit(Callback callback)
{
    // Update has the value 4 and so gives 16.
    return 1u << static_cast<int>(callback);
}

// Comparing types needs no complete class, so a declaration is enough here.
class Component;

/// The class that declares a member function: Component for a callback that nobody overrode.
template <typename Member>
struct DeclaringClass;
// A member pointer has the class where the member was found, even when asked for through a derived
// class. A const member matches no definition and does not compile.
template <typename Result, typename Class, typename... Arguments>
struct DeclaringClass<Result (Class::*)(Arguments...)>
{
    // An override in a class between Component and the asked one counts too, as its declaring
    // class is not Component.
    static constexpr bool IsComponent = std::is_same_v<Class, Component>;
};

} // namespace engine

// Asked inside a member of the class itself: callbacks are protected, and elsewhere the answer would be wrong.
#define ENGINE_OVERRIDES(Self, name)                                                                                   \
    (::engine::DeclaringClass<decltype(&Self::On##name)>::IsComponent ? 0u : ::engine::Bit(::engine::Callback::name))
// Self has to be a template parameter where this is used, as in EngineCallbacks: only then is the
// untaken branch dropped, so that a class outside Component compiles without these members and
// gets 0.
#define ENGINE_OVERRIDDEN_CALLBACKS(Self)                                                                              \
    []() -> uint32_t {                                                                                                 \
        if constexpr (std::is_base_of_v<::engine::Component, Self>)                                                    \
            return ENGINE_OVERRIDES(Self, Create) | ENGINE_OVERRIDES(Self, Enable) | ENGINE_OVERRIDES(Self, Start) |   \
                   ENGINE_OVERRIDES(Self, PhysicsStep) | ENGINE_OVERRIDES(Self, Update) |                              \
                   ENGINE_OVERRIDES(Self, LateUpdate) | ENGINE_OVERRIDES(Self, Disable) |                              \
                   ENGINE_OVERRIDES(Self, Destroy) | ENGINE_OVERRIDES(Self, TriggerEnter) |                            \
                   ENGINE_OVERRIDES(Self, TriggerStay) | ENGINE_OVERRIDES(Self, TriggerExit) |                         \
                   ENGINE_OVERRIDES(Self, Contact) | ENGINE_OVERRIDES(Self, CapsuleContact) |                          \
                   ENGINE_OVERRIDES(Self, AppPause) | ENGINE_OVERRIDES(Self, AppFocus) |                               \
                   ENGINE_OVERRIDES(Self, AppQuit) | ENGINE_OVERRIDES(Self, BeforeCull) |                              \
                   ENGINE_OVERRIDES(Self, AfterRender) | ENGINE_OVERRIDES(Self, RenderImage);                          \
        else                                                                                                           \
            return 0;                                                                                                  \
    }()
