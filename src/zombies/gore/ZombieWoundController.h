#pragma once

#include "engine/objects/Component.h"

#include <algorithm>
#include <cmath>
#include <ranges>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
class SkinnedMeshRenderer;
}

/// Open wounds that some weapons tear: small meshes that follow the zombie's bones, each hidden until it is opened.
/// They come in groups, and a level loads only those that the player's weapons ask for.
class ZombieWoundController : public engine::Component
{
    ENGINE_TYPE(ZombieWoundController, engine::Component)

public:
    using SceneObject = engine::SceneObject;

    struct ZombieWoundData
    {
        ENGINE_RECORD(ZombieWoundData)

        bool Active() const;
        void SetState(bool enable) const;

        engine::Ref<SceneObject> m_root;
        engine::Ref<SceneObject> m_effectLocator; // where a weapon plays its effect
    };

    struct ZombieWoundGroupData
    {
        ENGINE_RECORD(ZombieWoundGroupData)

        int WoundAmount() const { return static_cast<int>(m_wounds.size()); }
        void SetState(bool enabled) const;
        /// Opens one that is closed, and gives its locator; none when all are open.
        SceneObject* EnableRandom() const;

        std::string m_typeName;
        std::vector<ZombieWoundData> m_wounds;
    };

    /// Into a template, before it is copied.
    void LoadWoundGroup(const std::string& groupName);
    void DisableAll();

    /// A range of locators: each wound opens when it is read. Empty for a group that is not there.
    auto EnableRandomWound(std::string_view groupName, int numWounds) const
    {
        const ZombieWoundGroupData* group = FindGroup(groupName);
        return std::views::iota(0, group ? std::max(numWounds, 0) : 0) |
               std::views::transform([group](int) { return group->EnableRandom(); });
    }
    /// For a share of the group's wounds, rounded up.
    auto EnableRandomWound(std::string_view groupName, float numWoundsNormalized) const
    {
        const ZombieWoundGroupData* group = FindGroup(groupName);
        const float all = group ? static_cast<float>(group->WoundAmount()) : 0.0f;
        return EnableRandomWound(groupName, static_cast<int>(std::ceil(numWoundsNormalized * all)));
    }

private:
    const ZombieWoundGroupData* FindGroup(std::string_view groupName) const;
    /// Lets the wound follow the body's bones.
    ZombieWoundData Bind(SceneObject& wound, const std::string& groupName, engine::SkinnedMeshRenderer& body) const;

    engine::Ref<SceneObject> m_woundSkeleton; // holds the locators, each below a node named like its bone
    std::vector<ZombieWoundGroupData> m_woundGroups;
};
