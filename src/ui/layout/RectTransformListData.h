#pragma once

#include "engine/assets/Asset.h"
#include "engine/objects/Transform.h"

#include <string>
#include <string_view>
#include <vector>

/// Where a picture lies in its parent.
struct RectTransformData
{
    ENGINE_RECORD(RectTransformData)

    void ApplyTo(engine::Transform& transform) const
    {
        transform.SetLocal(TransformPosition, TransformRotation, TransformScale);
    }

    std::string ID;
    engine::Quaternion TransformRotation;
    engine::Vector3 TransformScale{1, 1, 1};
    engine::Vector3 TransformPosition;
};

/// Places for the foregrounds of cards, by name.
class RectTransformListData : public engine::DataAsset
{
    ENGINE_TYPE(RectTransformListData, engine::DataAsset)

public:
    /// The first of that name, or none.
    const RectTransformData* GetRectTransformData(std::string_view id) const;
    std::vector<std::string> GetNameList() const;
    /// For tools: where the control lies now, in place of an entry of that name.
    void AddEntry(const engine::Transform& control, std::string id);

    std::vector<RectTransformData> m_transformInformation;
};
