/*
 * Drives components from creation to burial and keeps the queues and update lists for each step of
 * the frame. A change of activity is first written into the whole tree, then Deactivate and
 * Activate send the callbacks through UpdateEnabled, which queues a first start or puts a started
 * component on the update lists. Destruction runs the same way backwards and ends in the
 * graveyard. Callbacks may switch or destroy anything, so flags are set before a call and state is
 * read again after it.
 */
#include "engine/objects/ObjectLife.h"

#include "engine/objects/ComponentCallbacks.h"
#include "engine/objects/Objects.h"
#include "engine/objects/TagIndex.h"
#include "engine/objects/TimedCalls.h"
#include "engine/objects/UpdateList.h"
#include "engine/routines/RoutineScheduler.h"
#include "engine/scenes/Scene.h"

#include <algorithm>

namespace engine
{

namespace
{

UpdateList g_physicsSteps;
UpdateList g_updates;
UpdateList g_lateUpdates;
// These queues hold references, so an entry whose target is destroyed while it waits reads as
// empty and is passed over.
std::vector<Ref<Component>> g_starts;
std::vector<Ref<SceneObject>> g_dyingObjects;
std::vector<Ref<Component>> g_dyingComponents;
std::vector<const SceneObject*> g_ending; // while their components hear of it
uint64_t g_componentsMade = 0;

} // namespace

bool ObjectLife::EarlierInStep(const Component* a, const Component* b)
{
    return a->m_order < b->m_order;
}

void ObjectLife::Attach(SceneObject& object, Component& component)
{
    constexpr int earliest = -(1 << 20);
    const auto step = static_cast<uint64_t>(component.GetType().ExecutionOrder() - earliest);
    component.m_object = &object;
    // The execution order fills the upper 22 bits and a running number the lower 42, so one
    // comparison sorts by order, then age. Order 0 gives step 1048576 and order -100 gives
    // 1048476, which comes first whatever the age. Orders must lie between -1048576 and 3145727 to
    // fit.
    component.m_order = step << 42 | ++g_componentsMade;
    object.m_components.push_back(&component);
}

void ObjectLife::Join(SceneObject& object)
{
    // An object with neither parent nor scene is listed nowhere.
    if (object.m_parent || object.m_scene)
        object.Siblings().push_back(&object);
}

void ObjectLife::UpdateActivity(SceneObject& object)
{
    SceneObject* root = &object;
    UpdateActivity({&root, 1});
}

void ObjectLife::UpdateActivity(std::span<SceneObject* const> roots)
{
    std::vector<Component*> on, off;
    for (SceneObject* object : roots)
    {
        // What a callback switches on again at its end would stay on the engine's lists after it.
        const bool isEnding = std::ranges::find(g_ending, object) != g_ending.end();
        const bool parentActive = !object->m_parent || object->m_parent->m_activeInHierarchy;
        // An object without a scene counts as inactive, whatever its own switch says. Objects
        // below an ending one need no check of their own, since their parent is inactive by then.
        CollectChanged(*object, object->m_scene && parentActive && !isEnding, on, off);
    }
    Deactivate(off);
    Activate(on);
}

void ObjectLife::CollectChanged(SceneObject& object, bool parentActive, std::vector<Component*>& on,
                                std::vector<Component*>& off)
{
    const bool active = parentActive && object.m_activeSelf;
    // If a parent is switched on but a child's own switch is off, the child was inactive and stays
    // so, and its whole branch is left out here.
    if (active == object.m_activeInHierarchy)
        return; // nothing below changes either
    object.m_activeInHierarchy = active;
    std::vector<Component*>& changed = active ? on : off;
    changed.insert(changed.end(), object.m_components.begin(), object.m_components.end());
    for (SceneObject* child : object.m_children)
        CollectChanged(*child, active, on, off);
}

void ObjectLife::Activate(std::span<Component* const> components)
{
    // Works on its own copy, because a callback may add or remove components in the list that the
    // span views.
    std::vector<Component*> ordered(components.begin(), components.end());
    if (!std::is_sorted(ordered.begin(), ordered.end(), EarlierInStep))
        std::sort(ordered.begin(), ordered.end(), EarlierInStep);

    // A callback may switch off or destroy any of the others; their memory lasts until the end of the frame.
    for (Component* component : ordered)
        if (!component->m_created && !component->IsDestroyed() && component->m_object->m_activeInHierarchy)
        {
            // Set before the call, so that a nested Activate from inside the callback does not
            // create the component twice.
            component->m_created = true;
            ComponentCallbacks::Create(*component);
        }
    // A second pass, so each component here has been created before any of them is enabled.
    // UpdateEnabled reads the flags afresh and does nothing for one whose object went inactive
    // meanwhile.
    for (Component* component : ordered)
        if (!component->IsDestroyed())
            UpdateEnabled(*component);
}

void ObjectLife::Deactivate(std::span<Component* const> components)
{
    for (Component* component : components)
    {
        if (component->IsDestroyed())
            continue;
        UpdateEnabled(*component);
        // Routines end with the object's activity, not with the component's own switch. If the
        // disable callback switched the object on again, they go on.
        if (!component->m_object->m_activeInHierarchy)
            RoutineScheduler::StopAll(*component);
    }
}

void ObjectLife::UpdateEnabled(Component& component)
{
    const bool enabled = component.m_enabled && component.m_created && component.m_object->m_activeInHierarchy;
    if (enabled == component.m_enableSent)
        return;
    // m_enableSent holds what the component was last told. It changes before the callback, so a
    // nested call compares with the new state and no message is sent twice.
    component.m_enableSent = enabled;
    if (!enabled)
    {
        SetUpdating(component, false);
        ComponentCallbacks::Disable(component);
        return;
    }
    ComponentCallbacks::Enable(component);
    if (!component.m_enableSent || component.IsDestroyed())
        return; // it switched itself off again
    // If the callback switched the component off and on again, the nested call has done this
    // already. The m_updating and m_startPending flags make the repetition harmless.
    if (component.m_started)
        SetUpdating(component, true);
    else
        QueueStart(component);
}

void ObjectLife::QueueStart(Component& component)
{
    const Type& type = component.GetType();
    // A component with an update callback but no Start is queued as well, because RunStarts is
    // what puts it on the update lists the first time.
    if (!type.Has(Callback::Start) && !type.Has(Callback::Update) && !type.Has(Callback::LateUpdate) &&
        !type.Has(Callback::PhysicsStep))
    {
        component.m_started = true;
        return;
    }
    if (!component.m_startPending)
        g_starts.emplace_back(&component);
    component.m_startPending = true;
}

void ObjectLife::SetUpdating(Component& component, bool updating)
{
    if (component.m_updating == updating)
        return;
    component.m_updating = updating;
    const Type& type = component.GetType();
    const auto set = [&](Callback callback, UpdateList& list) {
        if (!type.Has(callback))
            return;
        // m_order is the key for removal, so it must not change while the component is listed.
        if (updating)
            list.Add(component, component.m_order);
        else
            list.Remove(component.m_order);
    };
    set(Callback::PhysicsStep, g_physicsSteps);
    set(Callback::Update, g_updates);
    set(Callback::LateUpdate, g_lateUpdates);
}

void ObjectLife::RunStarts()
{
    // What a start brings to life starts in the same step, so nothing is drawn unstarted.
    while (!g_starts.empty())
    {
        std::vector<Component*> batch;
        // The queue is emptied before any callback runs, so new entries gather for the next round
        // and do not disturb this loop.
        for (const Ref<Component>& waiting : std::exchange(g_starts, {}))
            if (Component* component = waiting.get())
                batch.push_back(component);
        std::sort(batch.begin(), batch.end(), EarlierInStep);
        // Cleared for the whole batch first, so a component that is switched off and on by
        // another's Start can queue again. The check below then leaves it to the next round.
        for (Component* component : batch)
            component->m_startPending = false;
        for (Component* component : batch)
        {
            if (component->IsDestroyed() || !component->m_enableSent || component->m_started ||
                component->m_startPending)
                continue;
            component->m_started = true;
            ComponentCallbacks::Start(*component);
            if (component->m_enableSent && !component->IsDestroyed())
                SetUpdating(*component, true);
        }
    }
}

void ObjectLife::RunPhysicsSteps()
{
    g_physicsSteps.Run(ComponentCallbacks::PhysicsStep);
}

void ObjectLife::RunUpdates()
{
    g_updates.Run(ComponentCallbacks::Update);
}

void ObjectLife::RunLateUpdates()
{
    g_lateUpdates.Run(ComponentCallbacks::LateUpdate);
}

void ObjectLife::DestroyLater(SceneObject& object)
{
    if (!object.m_dying)
        g_dyingObjects.emplace_back(&object);
    object.m_dying = true;
}

void ObjectLife::DestroyLater(Component& component)
{
    // Needs no mark against duplicates: once the first entry is carried out, the second reads as
    // empty.
    g_dyingComponents.emplace_back(&component);
}

void ObjectLife::RunDestruction()
{
    // Callbacks may ask for more destruction, so rounds go on until both queues stay empty.
    while (!g_dyingObjects.empty() || !g_dyingComponents.empty())
    {
        for (const Ref<Component>& component : std::exchange(g_dyingComponents, {}))
            if (component)
                DestroyNow(*component);
        for (const Ref<SceneObject>& object : std::exchange(g_dyingObjects, {}))
            if (object)
                DestroyNow(*object);
    }
}

void ObjectLife::SendDestroy(Component& component)
{
    // A component that was never created hears nothing of its end. Clearing m_created before the
    // call keeps the message from coming twice.
    if (component.IsDestroyed() || !component.m_created)
        return;
    component.m_created = false;
    ComponentCallbacks::Destroy(component);
}

void ObjectLife::DestroyNow(SceneObject& object)
{
    object.m_dying = true;
    object.m_activeSelf = false;
    g_ending.push_back(&object);
    UpdateActivity(object);
    // Gathered before the first destroy callback, as references, since a callback may destroy
    // components further down the list.
    std::vector<Ref<Component>> components;
    object.Visit(Inactive::Include, [&](SceneObject& below) {
        for (Component* component : below.m_components)
            components.emplace_back(component);
        return true;
    });
    for (const Ref<Component>& component : components)
        if (component)
            SendDestroy(*component);
    std::erase(g_ending, &object);
    if (object.IsDestroyed())
        return; // a callback was quicker
    // Must come before Bury, which clears m_scene: a root would then fail this test and stay
    // listed.
    if (object.m_parent || object.m_scene)
        std::erase(object.Siblings(), &object);
    Bury(object);
}

void ObjectLife::Bury(SceneObject& object)
{
    TagIndex::Remove(object, object.m_tag);
    object.m_scene = nullptr;
    for (Component* component : object.m_components)
        Unlink(*component);
    for (SceneObject* child : object.m_children)
        Bury(*child);
    // The pin keeps the parent's memory while the buried child may still reach it through
    // m_parent.
    if (object.m_parent)
        object.m_parent->Pin();
    Graveyard::Bury(&object);
}

void ObjectLife::Unlink(Component& component)
{
    SetUpdating(component, false);
    RoutineScheduler::StopAll(component);
    component.CancelCalls();
    component.m_object->Pin();
    Graveyard::Bury(&component);
}

void ObjectLife::DestroyNow(Component& component)
{
    component.m_enabled = false;
    UpdateEnabled(component);
    SendDestroy(component);
    if (component.IsDestroyed())
        return;
    // Done here and not in Unlink, because Bury calls Unlink while it walks this same list.
    std::erase(component.m_object->m_components, &component);
    Unlink(component);
}

std::vector<Ref<Component>> ObjectLife::Listeners(Callback callback)
{
    std::vector<Component*> listeners = FindComponents(Component::StaticType());
    std::erase_if(listeners, [&](const Component* component) { return !component->GetType().Has(callback); });
    std::sort(listeners.begin(), listeners.end(), EarlierInStep);
    // Returned as references, so a caller can notice listeners that an earlier one destroyed.
    return {listeners.begin(), listeners.end()};
}

void ObjectLife::Clear()
{
    g_physicsSteps.Clear();
    g_updates.Clear();
    g_lateUpdates.Clear();
    // Waiting starts and destructions are dropped without being carried out.
    g_starts.clear();
    g_dyingObjects.clear();
    g_dyingComponents.clear();
    TakeMovedObjects();
    Graveyard::Sweep();
}

} // namespace engine
