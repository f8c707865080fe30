#pragma once

#include "content/bundles/BundledObject.h"
#include "utils/GameObjectPool.h"

namespace engine
{
class AnimationClip;
}
class ZombieBehaviour;
class ZombieDefinition;
class ZombieManager;

/// All zombies of one kind. Prepares their template: dressed for the level, with all animations. Those that are not in
/// use wait far below the world.
class ZombiePool : public GameObjectPool
{
public:
    /// Before Initialise, which makes the zombies.
    void Init(engine::SceneObject& parent, const ZombieDefinition& definition, ZombieManager& manager);
    void Destroy() override;

protected:
    Object InstantiatePoolObject(int index) override;
    void ActivatePoolObject(int index, const Object& object) override;
    void DeactivatePoolObject(int index, const Object& object) override;

private:
    void SelectAndLoadSkin(const ZombieDefinition& definition, ZombieManager& manager);

    std::vector<engine::Ref<engine::AnimationClip>> m_anims;
    bool m_sharedMaterialsChanged = false;
    engine::Ref<ZombieBehaviour> m_zombie; // of the template
};
