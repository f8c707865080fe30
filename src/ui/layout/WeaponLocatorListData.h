#pragma once

#include "engine/assets/Asset.h"
#include "engine/objects/Transform.h"

#include <string>
#include <string_view>
#include <vector>

/// Where a model stands in its parent.
struct WeaponLocatorData
{
    ENGINE_RECORD(WeaponLocatorData)

    void ApplyTo(engine::Transform& transform) const
    {
        transform.SetLocal(TransformPosition, engine::Quaternion::Euler(TransformRotation), TransformScale);
    }

    std::string ID;
    engine::Vector3 TransformPosition;
    engine::Vector3 TransformRotation; // degrees
    engine::Vector3 TransformScale;
};

/// Places for the weapons and companions that menus show, by name.
class WeaponLocatorListData : public engine::DataAsset
{
    ENGINE_TYPE(WeaponLocatorListData, engine::DataAsset)

public:
    /// The first of that name, or none.
    const WeaponLocatorData* GetEventUILocator(std::string_view id) const;
    std::vector<std::string> GetNameList() const;
    /// For tools: where the object stands now, in place of an entry of that name. Without a name it gives its own.
    void AddEntry(const engine::SceneObject& locator, const std::string& id = {});

    std::vector<WeaponLocatorData> m_eventUILocators;
};
