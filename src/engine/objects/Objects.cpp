/*
 * Offers game code the free functions for destroying, finding and messaging objects. Destruction
 * is handed to ObjectLife, either queued or at once, and timed requests wait in a list here until
 * RunLaterDestructions finds them due. Searches go to the tag index or walk the roots of the
 * scenes in order.
 */
#include "engine/objects/Objects.h"

#include "base/Errors.h"
#include "engine/objects/ObjectLife.h"
#include "engine/objects/TagIndex.h"
#include "engine/scenes/Scene.h"
#include "engine/time/Clock.h"

#include <algorithm>

namespace engine
{

namespace
{

struct LaterDestruction
{
    // Reads as empty if the target is destroyed by other means before its time.
    Ref<Object> target;
    double due; // game time
};
std::vector<LaterDestruction> g_laterDestructions;

// Expects a scene object or a component, the two kinds that the timed Destroy overloads put in the
// list. Anything else would be cast wrongly.
void DestroyAny(Object* object)
{
    if (auto* sceneObject = dynamic_cast<SceneObject*>(object))
        Destroy(sceneObject);
    else
        Destroy(static_cast<Component*>(object));
}

} // namespace

void Destroy(SceneObject* object)
{
    if (object && !object->IsDestroyed())
        ObjectLife::DestroyLater(*object);
}

void Destroy(Component* component)
{
    if (component && !component->IsDestroyed())
        ObjectLife::DestroyLater(*component);
}

void Destroy(SceneObject* object, float seconds)
{
    if (object)
        g_laterDestructions.push_back({object, Clock::State().game + seconds});
}

void Destroy(Component* component, float seconds)
{
    if (component)
        g_laterDestructions.push_back({component, Clock::State().game + seconds});
}

void RunLaterDestructions()
{
    const double now = Clock::State().game;
    std::erase_if(g_laterDestructions, [&](const LaterDestruction& later) {
        // Entries whose target is gone leave the list at once, even if their time has not come. An
        // entry due exactly now is carried out.
        if (later.target && later.due > now)
            return false;
        // Destroy only queues the target and runs no callback, so nothing can add to this list
        // while it is being filtered.
        if (Object* target = later.target.get())
            DestroyAny(target);
        return true;
    });
}

// Runs the disable and destroy callbacks before it returns, where Destroy leaves them to
// RunDestruction.
void DestroyNow(SceneObject* object)
{
    if (object && !object->IsDestroyed())
        ObjectLife::DestroyNow(*object);
}

void DestroyNow(Component* component)
{
    if (component && !component->IsDestroyed())
        ObjectLife::DestroyNow(*component);
}

void SurviveSceneLoads(SceneObject* object)
{
    // The whole tree moves with its root, siblings of the given object included.
    if (object)
        Scenes::Move(*object->Root(), Scenes::Surviving());
}

SceneObject* FindByTag(std::string_view tag)
{
    return TagIndex::FindFirst(tag);
}

std::vector<SceneObject*> FindAllByTag(std::string_view tag)
{
    return TagIndex::Find(tag);
}

SceneObject* FindByName(std::string_view path)
{
    // Any slash ties the search to roots: "/Camera" matches only a root of that name, while
    // "Camera" is looked for throughout the trees.
    const bool fromRoot = path.find('/') != std::string_view::npos;
    if (path.starts_with('/'))
        path.remove_prefix(1);
    const std::string_view first = path.substr(0, path.find('/'));
    // "/_PLAYER/Camera_Move" gives first "_PLAYER" and rest "Camera_Move". With "_PLAYER" or
    // "_PLAYER/" after the leading slash, rest is empty and the root itself is the match.
    const std::string_view rest = path.size() > first.size() ? path.substr(first.size() + 1) : std::string_view();
    for (const Scene* scene : Scenes::All())
        for (SceneObject* root : scene->Roots())
        {
            SceneObject* found = nullptr;
            if (!fromRoot)
                found = root->FindBelowByName(first, Inactive::Skip);
            else if (root->Name() == first)
                found = rest.empty() ? root : root->FindChild(rest);
            // An inactive match does not end the search, since a later root may hold an active one
            // under the same name.
            if (found && found->ActiveInHierarchy())
                return found;
        }
    return nullptr;
}

std::vector<Component*> FindComponents(const Type& type, Inactive inactive)
{
    std::vector<Component*> found;
    for (const Scene* scene : Scenes::All())
        for (SceneObject* root : scene->Roots())
            root->Visit(inactive, [&](SceneObject& object) {
                for (Component* component : object.Components())
                    if (component->GetType().IsOrDerivesFrom(type))
                        found.push_back(component);
                return true;
            });
    return found;
}

Component* FindComponent(const Type& type, Inactive inactive)
{
    Component* found = nullptr;
    for (const Scene* scene : Scenes::All())
        for (SceneObject* root : scene->Roots())
            if (!root->Visit(inactive, [&](SceneObject& object) { return !(found = object.GetComponent(type)); }))
                return found;
    return nullptr;
}

bool Send(SceneObject& object, std::string_view method, const Argument& argument)
{
    if (!object.ActiveInHierarchy())
        return false;
    bool answered = false;
    // A copy, because a called method may add or remove components.
    const std::vector<Component*> components(object.Components().begin(), object.Components().end());
    // The call stands before "|| answered" so that it is made for each receiver; the other way
    // round, the first success would silence the rest.
    for (Component* component : components)
        if (!component->IsDestroyed() && component->GetType().FindMethod(method))
            answered = CallByName(*component, method, argument) || answered;
    return answered;
}

} // namespace engine
