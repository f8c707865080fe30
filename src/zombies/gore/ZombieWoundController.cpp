/*
 * Fits groups of wound meshes to a zombie and opens them one at a time. LoadWoundGroup finds a
 * prefab by the names of the zombie and the group, makes a copy below the zombie, lets Bind tie
 * each wound to the body's skeleton, and hides them all. Later EnableRandom shows a hidden wound
 * and gives its locator, and DisableAll hides them again. Which wounds are open is kept only in
 * the active state of their root objects.
 */
#include "zombies/gore/ZombieWoundController.h"

#include "engine/assets/Assets.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/picture/SkinnedMeshRenderer.h"
#include "engine/types/TypeBuilder.h"
#include "utils/collections/ListUtils.h"
#include "utils/scene/SceneExtensions.h"

using engine::Inactive;
using engine::SceneObject;
using engine::SkinnedMeshRenderer;

namespace
{

// Takes out the mark wherever it stands and however often: Walker(Clone)(Clone) becomes Walker.
std::string NameOfOriginal(std::string name)
{
    constexpr std::string_view Mark = "(Clone)";
    // The search goes on from the same place, as the text behind the erased mark has moved up to
    // it.
    for (size_t at = name.find(Mark); at != std::string::npos; at = name.find(Mark, at))
        name.erase(at, Mark.size());
    return name;
}

} // namespace

void ZombieWoundController::ZombieWoundData::Describe(engine::TypeBuilder<ZombieWoundData>& type)
{
    type.Field("m_root", &ZombieWoundData::m_root).Field("m_effectLocator", &ZombieWoundData::m_effectLocator);
}

bool ZombieWoundController::ZombieWoundData::Active() const
{
    return m_root->ActiveSelf();
}

void ZombieWoundController::ZombieWoundData::SetState(bool enable) const
{
    m_root->SetActive(enable);
}

void ZombieWoundController::ZombieWoundGroupData::Describe(engine::TypeBuilder<ZombieWoundGroupData>& type)
{
    type.Field("m_typeName", &ZombieWoundGroupData::m_typeName).Field("m_wounds", &ZombieWoundGroupData::m_wounds);
}

void ZombieWoundController::ZombieWoundGroupData::SetState(bool enabled) const
{
    for (const ZombieWoundData& wound : m_wounds)
        wound.SetState(enabled);
}

SceneObject* ZombieWoundController::ZombieWoundGroupData::EnableRandom() const
{
    // The closed wounds are gathered first, so one draw is enough and cannot hit an open one. With
    // the first and third of four open, it is between the second and the fourth.
    std::vector<const ZombieWoundData*> closed;
    for (const ZombieWoundData& wound : m_wounds)
        if (!wound.Active())
            closed.push_back(&wound);
    if (closed.empty())
        return nullptr;
    const ZombieWoundData& wound = *ListUtils::RandomItem(closed);
    wound.SetState(true);
    // This can be none although a wound was opened, if Bind found no locator for it.
    return wound.m_effectLocator.get();
}

void ZombieWoundController::Describe(engine::TypeBuilder<ZombieWoundController>& type)
{
    type.Field("m_woundSkeleton", &ZombieWoundController::m_woundSkeleton)
        .Field("m_woundGroups", &ZombieWoundController::m_woundGroups);
}

void ZombieWoundController::LoadWoundGroup(const std::string& groupName)
{
    if (FindGroup(groupName)) // both weapons ask for it
        return;
    // For a zombie named Walker(Clone) and the group Shotgun, the path ends in Walker/Shotgun.
    const std::string path = "level_zombies:Zombies/Wounds/" + NameOfOriginal(GetObject()->Name()) + "/" + groupName;
    const auto* prefab = engine::Assets::Find<SceneObject>(path);
    if (!prefab)
    {
        engine::Log::Error("Wound group prefab is not found at \"" + path + "\"");
        return;
    }
    // Looked up before the new group joins the children, so none of its own renderers can be taken
    // for the body's. The zombie needs a skinned mesh, as the result is used at once.
    SkinnedMeshRenderer& body = *GetObject()->GetComponentInChildren<SkinnedMeshRenderer>(Inactive::Include);
    SceneObject& instance = *engine::Instantiate(*prefab, GetObject());
    // FindGroup compares this name with the one asked for. With the mark still on it, the group
    // would not be found again.
    instance.SetName(NameOfOriginal(instance.Name()));
    instance.SetActive(true);

    ZombieWoundGroupData& group = m_woundGroups.emplace_back();
    group.m_typeName = instance.Name();
    for (SceneObject* wound : instance.Children())
        group.m_wounds.push_back(Bind(*wound, group.m_typeName, body));
    group.SetState(false);
}

ZombieWoundController::ZombieWoundData ZombieWoundController::Bind(SceneObject& wound, const std::string& groupName,
                                                                   SkinnedMeshRenderer& body) const
{
    for (SkinnedMeshRenderer* renderer : wound.GetComponentsInChildren<SkinnedMeshRenderer>(Inactive::Include))
    {
        renderer->SetRootBone(body.RootBone());
        renderer->SetBones({}); // it finds those of the body's that it needs by their names
    }
    const std::string label = groupName + "/" + wound.Name();
    // The wound Chest of the group Shotgun has a locator named Shotgun_Chest.
    SceneObject* locator =
        m_woundSkeleton ? ExtensionMethods::FindInChildren(*m_woundSkeleton, groupName + "_" + wound.Name()) : nullptr;
    if (!locator)
        engine::Log::Error("Failed to find effect locator for " + label);
    else if (SceneObject* bone = ExtensionMethods::FindInChildren(*body.RootBone(), locator->Parent()->Name()))
        locator->SetParent(bone, engine::Keep::Local);
    else
        engine::Log::Error("Failed to find matching parent for effect locator for " + label);

    // A wound without a locator is kept all the same: it can still open, but offers no place for
    // an effect.
    ZombieWoundData data;
    data.m_root = &wound;
    data.m_effectLocator = locator;
    return data;
}

void ZombieWoundController::DisableAll()
{
    for (const ZombieWoundGroupData& group : m_woundGroups)
        group.SetState(false);
}

const ZombieWoundController::ZombieWoundGroupData* ZombieWoundController::FindGroup(std::string_view groupName) const
{
    const auto found = std::ranges::find(m_woundGroups, groupName, &ZombieWoundGroupData::m_typeName);
    return found != m_woundGroups.end() ? &*found : nullptr;
}
