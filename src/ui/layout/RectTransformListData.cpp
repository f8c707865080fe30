/*
 * Stores named local transforms and finds them again by ID. AddEntry() keeps names unique by
 * replacing an existing entry, and lookups are linear searches.
 */
#include "ui/layout/RectTransformListData.h"

#include "engine/types/TypeBuilder.h"
#include "ui/layout/PlaceLists.h"

#include <algorithm>

void RectTransformData::Describe(engine::TypeBuilder<RectTransformData>& type)
{
    type.Field("ID", &RectTransformData::ID)
        .Field("TransformRotation", &RectTransformData::TransformRotation)
        .Field("TransformScale", &RectTransformData::TransformScale)
        .Field("TransformPosition", &RectTransformData::TransformPosition);
}

void RectTransformListData::Describe(engine::TypeBuilder<RectTransformListData>& type)
{
    type.Field("m_transformInformation", &RectTransformListData::m_transformInformation);
}

// The pointer leads into the vector, so don't keep it across AddEntry(), which may move the
// entries.
const RectTransformData* RectTransformListData::GetRectTransformData(std::string_view id) const
{
    const auto found = std::ranges::find(m_transformInformation, id, &RectTransformData::ID);
    return found != m_transformInformation.end() ? &*found : nullptr;
}

std::vector<std::string> RectTransformListData::GetNameList() const
{
    return PlaceLists::Names(m_transformInformation);
}

void RectTransformListData::AddEntry(const engine::Transform& control, std::string id)
{
    // The values follow the field order of RectTransformData: ID, rotation, scale, position.
    // Rotation and position swapped would not match their fields.
    PlaceLists::Put(m_transformInformation,
                    {std::move(id), control.LocalRotation(), control.LocalScale(), control.LocalPosition()});
}
