/*
 * Keeps named local placements of models in an asset. Tools record an object's transform with
 * AddEntry; readers look it up by name and put it on a transform with ApplyTo.
 */
#include "ui/layout/WeaponLocatorListData.h"

#include "engine/objects/SceneObject.h"
#include "engine/types/TypeBuilder.h"
#include "ui/layout/PlaceLists.h"

#include <algorithm>

void WeaponLocatorData::Describe(engine::TypeBuilder<WeaponLocatorData>& type)
{
    type.Field("ID", &WeaponLocatorData::ID)
        .Field("TransformPosition", &WeaponLocatorData::TransformPosition)
        .Field("TransformRotation", &WeaponLocatorData::TransformRotation)
        .Field("TransformScale", &WeaponLocatorData::TransformScale);
}

void WeaponLocatorListData::Describe(engine::TypeBuilder<WeaponLocatorListData>& type)
{
    type.Field("m_eventUILocators", &WeaponLocatorListData::m_eventUILocators);
}

const WeaponLocatorData* WeaponLocatorListData::GetEventUILocator(std::string_view id) const
{
    const auto found = std::ranges::find(m_eventUILocators, id, &WeaponLocatorData::ID);
    // The pointer leads into the list itself, so it must not be kept across changes to the list.
    return found != m_eventUILocators.end() ? &*found : nullptr;
}

std::vector<std::string> WeaponLocatorListData::GetNameList() const
{
    return PlaceLists::Names(m_eventUILocators);
}

void WeaponLocatorListData::AddEntry(const engine::SceneObject& locator, const std::string& id)
{
    const engine::Transform& place = locator.Transform();
    // The values are relative to the parent and the rotation is in Euler angles, which is the form
    // that ApplyTo hands back to a transform.
    PlaceLists::Put(m_eventUILocators, {id.empty() ? locator.Name() : id, place.LocalPosition(),
                                        place.LocalEulerAngles(), place.LocalScale()});
}
