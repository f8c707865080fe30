/*
 * Forms the one passage from the engine to the callbacks that components override. A macro
 * generates a function for each event, which checks the component and hands the call to Guarded,
 * where an exception ends up in the log. The three update functions go straight to Guarded, so
 * their callers must choose the components. Nothing here changes a component's life flags.
 */
#pragma once

#include "engine/log/Log.h"
#include "engine/objects/Component.h"

namespace engine
{

/// Calls components back, each inside the error barrier and only where the class overrides the callback. The parts of
/// the engine that notice contacts, cameras or pauses go through here.
struct ComponentCallbacks
{
    // Catches whatever is thrown, so the caller's loop goes on with the next component. The
    // component must outlive its own callback, since its path is read afterwards for the log.
    template <typename Call>
    static void Guarded(Component& component, Call&& call)
    {
        try
        {
            call(component);
        }
        catch (...)
        {
            Log::CurrentException(component.Path());
        }
    }

// For Enable this writes a function that asks the type for Callback::Enable and then calls
// OnEnable. The first parameter must be named `component`, because the body uses that name, and
// the arguments bring their own parentheses. The lambda may capture by reference since it runs
// before the function returns.
#define ENGINE_CALLBACK(name, parameters, arguments)                                                                   \
    static void name parameters                                                                                        \
    {                                                                                                                  \
        if (component.GetType().Has(Callback::name) && !component.IsDestroyed())                                       \
            Guarded(component, [&](Component& called) { called.On##name arguments; });                                 \
    }
    // The check for destroyed components holds for Destroy too: it has to be called before the
    // component counts as destroyed, or OnDestroy is skipped. Contact and CapsuleContact name
    // their types with engine:: because the generated functions of the same name hide them inside
    // this struct.
    ENGINE_CALLBACK(Create, (Component & component), ())
    ENGINE_CALLBACK(Enable, (Component & component), ())
    ENGINE_CALLBACK(Start, (Component & component), ())
    ENGINE_CALLBACK(Disable, (Component & component), ())
    ENGINE_CALLBACK(Destroy, (Component & component), ())
    ENGINE_CALLBACK(TriggerEnter, (Component & component, Collider& other), (other))
    ENGINE_CALLBACK(TriggerStay, (Component & component, Collider& other), (other))
    ENGINE_CALLBACK(TriggerExit, (Component & component, Collider& other), (other))
    ENGINE_CALLBACK(Contact, (Component & component, const engine::Contact& contact), (contact))
    ENGINE_CALLBACK(CapsuleContact, (Component & component, const engine::CapsuleContact& contact), (contact))
    ENGINE_CALLBACK(AppPause, (Component & component, bool paused), (paused))
    ENGINE_CALLBACK(AppFocus, (Component & component, bool focused), (focused))
    ENGINE_CALLBACK(AppQuit, (Component & component), ())
    ENGINE_CALLBACK(BeforeCull, (Component & component, Camera& camera), (camera))
    ENGINE_CALLBACK(AfterRender, (Component & component, Camera& camera), (camera))
    ENGINE_CALLBACK(RenderImage, (Component & component, RenderTexture& source, RenderTexture& destination),
                    (source, destination))
#undef ENGINE_CALLBACK

    // The frame's updates: the lists hold only classes that override them.
    static void Update(Component& component)
    {
        // Neither the type nor the destroyed state is tested here, so whoever walks the list must
        // leave out destroyed components.
        Guarded(component, [](Component& called) { called.OnUpdate(); });
    }
    static void LateUpdate(Component& component)
    {
        Guarded(component, [](Component& called) { called.OnLateUpdate(); });
    }
    static void PhysicsStep(Component& component)
    {
        Guarded(component, [](Component& called) { called.OnPhysicsStep(); });
    }
};

} // namespace engine
