#pragma once

#include "engine/objects/Object.h"
#include "engine/objects/Transform.h"
#include "engine/routines/Routine.h"

namespace engine
{

class Camera;
class CapsuleContact;
class Collider;
class Contact;
class RenderTexture;
class SceneObject;
enum class Keep;

/// Behaviour attached to a scene object. The engine calls what a class overrides, each inside the error barrier, and
/// nothing else bears a callback's name.
///
/// Constructor defaults → content's values → OnCreate → OnEnable → OnStart → updates → OnDisable → OnDestroy
class Component : public Object
{
public:
    static const Type& StaticType();
    ~Component() override;

    SceneObject* GetObject() const { return m_object; }
    engine::Transform& Transform() const;
    const std::string& Name() const override;
    void SetName(std::string name) override;
    std::string Path() const override;

    /// A component that is switched off gets no updates; its routines, subscriptions, named calls and contacts go on.
    bool Enabled() const { return m_enabled; }
    void SetEnabled(bool enabled);
    bool ActiveAndEnabled() const;

    template <typename T>
    T* GetComponent() const;
    template <typename T>
    T* GetComponentInChildren() const;
    template <typename T>
    T* GetComponentInParents() const;

    /// Runs the routine up to its first wait. It ends with this component's object: when that is deactivated or
    /// destroyed.
    RoutineHandle StartRoutine(Routine routine);
    void StopRoutine(RoutineHandle handle);
    void StopAllRoutines();

    /// Calls in scaled time; they end with this component.
    template <typename T>
    void CallLater(void (T::*method)(), float seconds)
    {
        AddTimedCall({static_cast<void (Component::*)()>(method), seconds, -1.0f});
    }
    template <typename T>
    void CallEvery(void (T::*method)(), float first, float interval)
    {
        AddTimedCall({static_cast<void (Component::*)()>(method), first, interval});
    }
    void CancelCalls();
    template <typename T>
    void CancelCalls(void (T::*method)())
    {
        CancelTimedCalls(static_cast<void (Component::*)()>(method));
    }

protected:
    Component() = default;

    virtual void OnCreate() {}
    virtual void OnEnable() {}
    virtual void OnStart() {}
    virtual void OnPhysicsStep() {}
    virtual void OnUpdate() {}
    virtual void OnLateUpdate() {}
    virtual void OnDisable() {}
    virtual void OnDestroy() {}

    virtual void OnTriggerEnter([[maybe_unused]] Collider& other) {}
    virtual void OnTriggerStay([[maybe_unused]] Collider& other) {}
    virtual void OnTriggerExit([[maybe_unused]] Collider& other) {}
    virtual void OnContact([[maybe_unused]] const Contact& contact) {}
    virtual void OnCapsuleContact([[maybe_unused]] const CapsuleContact& contact) {}

    virtual void OnAppPause([[maybe_unused]] bool paused) {}
    virtual void OnAppFocus([[maybe_unused]] bool focused) {}
    virtual void OnAppQuit() {}

    // On components of a camera's object.
    virtual void OnBeforeCull([[maybe_unused]] Camera& camera) {}
    virtual void OnAfterRender([[maybe_unused]] Camera& camera) {}
    virtual void OnRenderImage([[maybe_unused]] RenderTexture& source, [[maybe_unused]] RenderTexture& destination) {}

    /// The object got another parent or another place among its siblings. For controls, which depend on both.
    virtual void TreeChanged([[maybe_unused]] SceneObject* formerParent, [[maybe_unused]] Keep kept) {}

private:
    friend class SceneObject;
    friend class ObjectLife;
    friend class ObjectCopier;
    friend class RoutineScheduler;
    friend class TimedCalls;
    friend struct ComponentCallbacks;

    struct TimedCall
    {
        void (Component::*method)();
        float seconds;
        float interval; // negative: once
    };
    void AddTimedCall(const TimedCall& call);
    void CancelTimedCalls(void (Component::*method)());

    SceneObject* m_object = nullptr;
    uint64_t m_order = 0;        // execution order, then order of creation
    uint32_t m_firstRoutine = 0; // head of the list kept by the scheduler
    bool m_enabled = true;
    bool m_created = false;    // OnCreate was called
    bool m_enableSent = false; // OnEnable was called, and OnDisable not since
    bool m_started = false;
    bool m_startPending = false;
    bool m_updating = false; // listed for updates
    bool m_hasTimedCalls = false;
};

} // namespace engine

#include "engine/objects/SceneObject.h"

namespace engine
{

template <typename T>
T* Component::GetComponent() const
{
    return m_object->GetComponent<T>();
}
template <typename T>
T* Component::GetComponentInChildren() const
{
    return m_object->GetComponentInChildren<T>();
}
template <typename T>
T* Component::GetComponentInParents() const
{
    return m_object->GetComponentInParents<T>();
}

} // namespace engine
