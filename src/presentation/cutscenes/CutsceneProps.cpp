#include "presentation/cutscenes/CutsceneProps.h"

#include "core/log/Log.h"
#include "core/log/LogID.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/objects/Objects.h"
#include "utils/scene/AssetMemory.h"

#include <algorithm>

using Brenzo::Core::LogID;
using Brenzo::Core::Logging::Log;
using engine::SceneObject;

void CutsceneProps::Spawn(const CutsceneStep& step, SceneObject& player)
{
    for (const CutsceneProp& prop : step.m_propsToSpawn)
    {
        if (!prop.m_prop)
        {
            Log::Error(LogID::CORE(), "Missing prefab for cutscene prop with ID: {0}", prop.m_propID);
            return;
        }
        SceneObject* object = engine::Instantiate(*prop.m_prop, player.Transform().Position() + prop.m_offsetFromPlayer,
                                                  engine::Quaternion::Euler(0.0f, prop.m_yRotation, 0.0f));
        if (prop.m_attachToPlayer)
            object->SetParent(&player, engine::Keep::World);
        if (prop.m_propID.empty())
            continue;
        auto* animator = object->GetComponentInChildren<engine::Animator>();
        if (auto* controller = step.GetAnimatorControllerOverride(prop.m_propID); animator && controller)
            animator->SetController(controller);
        Remember(prop.m_propID, *object);
    }
}

void CutsceneProps::Remember(const std::string& id, SceneObject& object)
{
    for (const Prop& prop : m_props)
        if (prop.id == id)
            Log::Error(LogID::CORE(), "Duplicate cutscene prop ID found: {0}", id);
    m_props.push_back({id, &object});
}

void CutsceneProps::Despawn(std::span<const std::string> ids)
{
    for (const std::string& id : ids)
        if (const auto found = std::ranges::find(m_props, id, &Prop::id); found != m_props.end())
        {
            engine::Destroy(found->object.get());
            *found = m_props.back();
            m_props.pop_back();
        }
}

void CutsceneProps::Play(std::span<const CutscenePropAnim> anims) const
{
    for (const auto& [id, name] : anims)
    {
        const SceneObject* object = Find(id);
        if (!object)
        {
            Log::Error(LogID::CORE(), "Cutscene: Couldn't find cutscene prop with ID: {0}, to play anim on: {1}", id,
                       name);
            continue;
        }
        auto* clips = object->GetComponentInChildren<engine::ClipPlayer>();
        auto* animator = object->GetComponentInChildren<engine::Animator>();
        if (!clips && !animator)
        {
            Log::Error(LogID::CORE(),
                       "Cutscene: Couldn't find Animation or Animator component to play animation on cutscene prop "
                       "with ID: {0}",
                       id);
            continue;
        }
        if (clips ? !clips->Play(name) : !animator->HasParameter(name))
            Log::Error(LogID::CORE(), "Cutscene: couldn't play {0} on {1}", name, id);
        if (!clips)
            animator->SetTrigger(name);
    }
}

SceneObject* CutsceneProps::Find(std::string_view id) const
{
    const auto found = std::ranges::find(m_props, id, &Prop::id);
    return found != m_props.end() ? found->object.get() : nullptr;
}

void CutsceneProps::HideAllBut(std::span<const std::string> idsToKeep) const
{
    for (const Prop& prop : m_props)
        if (prop.object && std::ranges::find(idsToKeep, prop.id) == idsToKeep.end())
            prop.object->SetActive(false);
}

void CutsceneProps::Release()
{
    for (const Prop& prop : m_props)
        Utils::InitiateTheDestructionHack(prop.object.get());
    m_props.clear();
}
