#pragma once

#include "game/pools/GameObjectPool.h"

namespace engine
{
class AnimationClip;
class Material;
class SkinnedMeshRenderer;
} // namespace engine
class ZombieBehaviour;
class ZombieDefinition;
class ZombieManager;
class ZombieParticleEffectOverride;
struct ZombieMaterialData;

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
    void DestroyPoolObject(int index, const Object& object) override;
    void ActivatePoolObject(int index, const Object& object) override;
    void DeactivatePoolObject(int index, const Object& object) override;

private:
    void SelectAndLoadSkin(const ZombieDefinition& definition, const ZombieMaterialData* extra);
    void ApplyMaterialChanges(engine::SkinnedMeshRenderer& renderer, engine::Material* skin,
                              const ZombieMaterialData* extra);
    void SetupWounds(const ZombieManager& manager) const;

    std::vector<engine::Ref<engine::AnimationClip>> m_anims;
    engine::Ref<ZombieParticleEffectOverride> m_particleEffectOverride; // of the template, whose effects all share
    bool m_sharedMaterialsChanged = false;
    bool m_changesClothes = true;
    size_t m_lives = 0;                    // begun
    engine::Ref<ZombieBehaviour> m_zombie; // of the template
};
