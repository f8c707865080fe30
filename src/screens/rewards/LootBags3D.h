#pragma once

#include "engine/animation/Animator.h"
#include "engine/objects/Component.h"

#include <vector>

/// A bag, or a crate, that opens before the player's eyes.
class LootBag : public engine::Component
{
    ENGINE_TYPE(LootBag, engine::Component)

public:
    void TriggerBagOpen();
    /// From where the player looks into it.
    const engine::SceneObject& CameraRoot() const { return *m_cameraRoot; }
    const engine::SceneObject& Bag() const { return *m_bag; }

private:
    void PlayOpenAudio(); // for its clip

    engine::Ref<engine::Animator> m_animator;
    engine::Ref<engine::SceneObject> m_cameraRoot;
    engine::Ref<engine::SceneObject> m_bag;
};

/// On a place where some bags would look wrong.
class LootBagNotAllowed : public engine::Component
{
    ENGINE_TYPE(LootBagNotAllowed, engine::Component)

public:
    bool Refuses(std::string_view templateName) const;
    bool RefusesAny() const { return !NotAllowedLootBag.empty(); }

private:
    std::vector<engine::Ref<engine::SceneObject>> NotAllowedLootBag; // templates
};

/// The bags to choose from after a run, in the world behind the menus.
class LootBags3D : public engine::Component
{
    ENGINE_TYPE(LootBags3D, engine::Component)

public:
    /// New bags, so many of them in sight.
    void Init(int count);
    /// Moves those that are left to the places for so many.
    void PlaceBags(int count);
    /// By its place; none where there is none.
    LootBag* GetBag(int index) const;
    /// It is no longer there to choose.
    void OnBagSelected(int index);

private:
    /// Where bags stand when there are so many.
    struct PlacementDefintion
    {
        ENGINE_RECORD(PlacementDefintion)

        std::vector<engine::Ref<engine::SceneObject>> Placements;
    };
    using Bags = std::vector<engine::Ref<LootBag>>;

    void PlaceBags(int count, Bags options);
    static LootBag* PickBag(const engine::SceneObject& placement, const Bags& options);

    std::vector<PlacementDefintion> m_rewardPlacements;
    std::vector<engine::Ref<engine::SceneObject>> m_lootBagTemplates;
    Bags m_lootBags;
    Bags m_bagChoices; // by placement
};
