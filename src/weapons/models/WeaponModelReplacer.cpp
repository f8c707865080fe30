/*
 * Swaps the children of a weapon for those of m_replacement, in an order that matters. First the
 * references held by the weapon's own components are redirected, with CounterpartOf giving the
 * answer for each, while both trees still stand and can be compared by path. Then tags and layers
 * are copied across, the old children are destroyed, and the new ones move in.
 */
#include "weapons/models/WeaponModelReplacer.h"

#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "utils/scene/TransformUtils.h"

using engine::SceneObject;

namespace
{

// Descends only where both sides have a child of that name. Below a part without a namesake
// nothing is copied, and the new parts keep their own tags and layers.
void CopyTagsAndLayers(const SceneObject& from, const SceneObject& to)
{
    for (const SceneObject* child : from.Children())
        if (SceneObject* counterpart = to.FindChild(child->Name()))
        {
            counterpart->SetTag(child->Tag());
            counterpart->SetLayer(child->Layer());
            CopyTagsAndLayers(*child, *counterpart);
        }
}

} // namespace

void WeaponModelReplacer::Describe(engine::TypeBuilder<WeaponModelReplacer>& type)
{
    type.Field("m_replacement", &WeaponModelReplacer::m_replacement).Method("Replace", &WeaponModelReplacer::Replace);
}

void WeaponModelReplacer::Replace()
{
    SceneObject& weapon = *GetObject();
    for (engine::Component* component : weapon.Components())
        engine::RedirectReferences(*component, std::bind_front(&WeaponModelReplacer::CounterpartOf, this));
    CopyTagsAndLayers(weapon, *m_replacement);
    // The old children have to go before the new ones arrive under the same parent, or this would
    // destroy both.
    TransformUtils::DestroyChildren(weapon, true);
    // Each move takes a child off the replacement's list, so the next one is at index 0 again; a
    // rising index would skip every second child.
    while (m_replacement->ChildCount() > 0)
        m_replacement->Child(0)->SetParent(&weapon, engine::Keep::Local);
}

/// The target itself where it is no part of the old model, or has no counterpart in the new one.
engine::Object* WeaponModelReplacer::CounterpartOf(engine::Object& target, const engine::FitsReference& fits) const
{
    const auto* component = dynamic_cast<engine::Component*>(&target);
    const SceneObject* part = component ? component->GetObject() : dynamic_cast<SceneObject*>(&target);
    // The weapon object and the components on it survive the swap, so references to them stay as
    // they are.
    if (!part || part == GetObject() || !part->IsBelow(GetObject()))
        return &target;
    const std::string path = TransformUtils::GetFullPathToRoot(*part, GetObject());
    SceneObject* counterpart = m_replacement->FindChild(path);
    if (!counterpart)
    {
        engine::Log::Error("Failed to find a replacement for the child object at \"" + path + "\"");
        return &target;
    }
    if (!component)
        return counterpart;
    // Takes the first component that suits the reference. If there is none the answer is null, not
    // the old component, which is about to be destroyed.
    for (engine::Component* candidate : counterpart->Components())
        if (fits(*candidate))
            return candidate;
    return nullptr;
}
