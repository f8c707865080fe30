#pragma once

#include "base/Enum.h"
#include "engine/maths/Colour.h"
#include "game/pools/GameObjectPoolReference.h"
#include "game/pools/PoolGameObjectBehaviour.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine
{
class AnimationClip;
class ClipPlayer;
class LodGroup;
class Material;
class Mesh;
class ParticleSystem;
class SkinnedMeshRenderer;
} // namespace engine

/// What can be seen of a zombie, and what can be done to it: materials over its skin, things stuck in it, limbs taken
/// off. All of that ends when the zombie goes back to its pool, so that the next one looks new.
class ZombieBody : public PoolGameObjectBehaviour
{
    ENGINE_TYPE(ZombieBody, PoolGameObjectBehaviour)

public:
    using SceneObject = engine::SceneObject;

    enum class BodyPart : int32_t
    {
        Head,
        Chest,
        LeftArm,
        RightArm,
        LeftLeg,
        RightLeg,
    };
    ENUM_NAMES_IN_CLASS(BodyPart, Head, Chest, LeftArm, RightArm, LeftLeg, RightLeg)

    /// The node to aim at; none when the zombie has no such part.
    SceneObject* GetBodypartLocation(BodyPart part) const;
    SceneObject* Chest() const { return GetBodypartLocation(BodyPart::Chest); }
    SceneObject* LeftArm() const { return GetBodypartLocation(BodyPart::LeftArm); }
    SceneObject* RightArm() const { return GetBodypartLocation(BodyPart::RightArm); }
    SceneObject* LeftLeg() const { return GetBodypartLocation(BodyPart::LeftLeg); }
    SceneObject* RightLeg() const { return GetBodypartLocation(BodyPart::RightLeg); }
    SceneObject* HeadTransform() const { return GetBodypartLocation(BodyPart::Head); }
    /// Where blood comes out.
    SceneObject* BloodSplatterLocator() const { return m_bloodSplatterLocator.get(); }
    SceneObject* HipsRoot() const { return m_hipsRoot.get(); }
    float Height() const; // metres, of the head
    engine::ClipPlayer* AnimationComponent() const { return m_animComponent.get(); }

    // The damage rig: a second set of bones, for the upper half of a body that was cut

    /// Copies the body's bones when they are first needed, unless the template brought a rig.
    void MakeDamageRig();
    /// The second renderer follows these bones, and shows its inside too.
    void TakeDamageRig();
    /// It follows the body's bones again.
    void LeaveDamageRig();
    SceneObject* DamageRootBone() const { return m_damageRootBone.get(); }
    const std::vector<engine::Ref<SceneObject>>& DamageBones() const { return m_damageBones; }
    engine::ClipPlayer* DamageAnimation() const { return m_damageAnimation.get(); }
    SceneObject* BloodVFXAttachmentPoint() const { return m_bloodVFXAttachmentPoint.get(); }

    // Looks

    /// The body first.
    const std::vector<engine::Ref<engine::SkinnedMeshRenderer>>& SkinnedMeshRenderers() const
    {
        return m_skinnedMeshRenderers;
    }
    engine::SkinnedMeshRenderer* GetBodyMeshRenderer() const;
    engine::SkinnedMeshRenderer* HairRenderer() const { return m_hairRenderer.get(); }
    engine::LodGroup* LODGroup() const { return m_lodGroup.get(); }
    void ToggleRenderers(bool enabled);
    /// For a new life: one after the other puts on the next of the clothes that its template brings, if any.
    void ChangeClothes(size_t turn);
    /// How far beside its place it is seen; metres towards +X.
    float Aside() const;
    void SetAside(float metres);
    /// From its nearest to its farthest part on this way from a place, in metres.
    std::pair<float, float> Reach(const engine::Vector3& place, const engine::Vector3& way) const;
    /// For who falls: it is seen farther and farther aside, until it lies beside what stands there. Its place stays.
    void SlideOff(const engine::Vector3& middle, const engine::Vector3& right, float halfWidth);
    /// How far above its place it is seen, beyond what it floats.
    float Lift() const { return m_lift; }
    void SetLift(float metres);
    /// Lays a copy of the material over the whole body and returns it; when there is one already, returns that.
    engine::Material& AddMaterialInstance(const engine::Material& material);
    /// Takes off what lies over the body under this name, and ends it.
    void RemoveMaterialInstance(const engine::Material& material);
    void SetShaderProperty(std::string_view property, const engine::Colour& value);
    void SetShaderProperty(std::string_view property, float value);
    /// Of any renderer but the body's own. Shown or not, the mesh is kept for this life of the zombie.
    void ReplaceMesh(int index, std::shared_ptr<engine::Mesh> mesh);
    /// Its particles are born on the skin.
    void AttachParticleSystemToRenderer(engine::ParticleSystem& particles) const;
    /// Materials that belong to the zombie; what lies over them is temporary.
    int MaterialCount() const { return m_materialCount; }
    void SetMaterialCount(int count) { m_materialCount = count; }
    int BaseMaterialCount() const { return m_baseMaterialCount; }

    // Things that go where the zombie goes, until its end

    void AddProp(const GameObjectPoolReference& prop) { m_addedPropsRecyclable.push_back(prop); }
    void AddProp(SceneObject& prop) { m_addedProps.push_back(&prop); }

    /// A zombie that lacks an arm cannot kill on that side.
    void RemoveLimb(SceneObject& limb);

    /// Gives it the clips and plays each for a moment, so that none is met for the first time during the run.
    void PrewarmAnimations(const std::vector<engine::Ref<engine::AnimationClip>>& clips);

    ~ZombieBody() override;

protected:
    ZombieBody();

    void OnCreate() override;
    void FindLocators();
    void ForgetHead() { m_bodyParts[static_cast<size_t>(BodyPart::Head)] = nullptr; }
    void ResetMaterials();
    void RememberMeshes();
    /// Whole again, as it came from its template.
    void RestoreBody();
    /// Clips move the limbs again in every frame.
    void HideRemovedLimbs() const;

    engine::Ref<engine::ClipPlayer> m_animComponent;
    engine::Ref<engine::LodGroup> m_lodGroup;
    bool m_amputatedLeft = false;
    bool m_amputatedRight = false;
    std::vector<engine::Ref<SceneObject>> m_zeroJoints; // where limbs were

private:
    void RestoreMeshes();

    std::vector<engine::Ref<engine::SkinnedMeshRenderer>> m_skinnedMeshRenderers;
    engine::Ref<engine::SkinnedMeshRenderer> m_hairRenderer;
    std::vector<engine::Ref<SceneObject>> m_clothes; // the same model in each of them
    std::string m_hipsRootNodeNameOverride;
    engine::Ref<SceneObject> m_crossSection; // shown where the body was cut
    engine::Ref<SceneObject> m_damageRootBone;
    std::vector<engine::Ref<SceneObject>> m_damageBones;
    engine::Ref<engine::ClipPlayer> m_damageAnimation;
    engine::Ref<SceneObject> m_bloodVFXAttachmentPoint;
    engine::Ref<SceneObject> m_hipsRoot;
    engine::Ref<SceneObject> m_bodyParts[6];
    engine::Ref<SceneObject> m_bloodSplatterLocator;
    float m_lift = 0.0f;
    int m_materialCount = 1;
    int m_baseMaterialCount = 1;
    std::vector<std::unique_ptr<engine::Material>> m_addedMaterials;
    std::vector<engine::Ref<engine::Mesh>> m_originalMeshes;
    std::vector<std::shared_ptr<engine::Mesh>> m_replacedMeshes;
    std::vector<engine::Ref<SceneObject>> m_addedProps;
    std::vector<GameObjectPoolReference> m_addedPropsRecyclable;
};
