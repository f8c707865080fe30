#include "core/components/SingleInstance.h"

#include "base/Format.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"

#include <string>
#include <vector>

namespace Brenzo::Core
{

namespace
{

std::string JoinNames(const std::vector<engine::Component*>& components)
{
    std::string names;
    for (const engine::Component* component : components)
        names += (names.empty() ? "" : ", ") + component->GetObject()->Name();
    return names;
}

} // namespace

engine::Component* MakeLastingInstance(const engine::Type& type)
{
    engine::SceneObject* object = engine::SceneObject::Create(type.Name());
    engine::Component* instance = object->AddComponent(type);
    engine::SurviveSceneLoads(object);
    return instance;
}

engine::Component* FindOrMakeInstance(const engine::Type& type)
{
    const std::vector<engine::Component*> placed = engine::FindComponents(type);
    if (placed.empty())
        return MakeLastingInstance(type);
    if (placed.size() == 1)
        return placed.front();
    engine::Log::Plain(
        base::Format("Multiple instances of {0} attached to {1} objects: ", type.Name(), JoinNames(placed)));
    return nullptr;
}

} // namespace Brenzo::Core
