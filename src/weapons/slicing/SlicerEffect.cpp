#include "weapons/slicing/SlicerEffect.h"

#include "base/Format.h"
#include "engine/animation/AnimationClip.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/log/Log.h"
#include "engine/picture/LodGroup.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/SkinnedMeshRenderer.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "graphics/models/MeshCut.h"
#include "utils/collections/ListUtils.h"
#include "utils/scene/SceneExtensions.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/gore/ZombieWoundController.h"

#include <algorithm>
#include <ranges>

using engine::Matrix4;
using engine::Mesh;
using engine::MeshData;
using engine::Ref;
using engine::SceneObject;
using engine::SkinnedMeshRenderer;
using engine::Vector3;

namespace
{

constexpr uint32_t CutColour = 0x00181a3c; // dull and dark, as on stumps

std::string VectorText(const Vector3& vector)
{
    return base::Format("({0:F1}, {1:F1}, {2:F1})", vector.x, vector.y, vector.z);
}

/// What to cut. Whole crowds are cut far off, where a coarse form of the body shows, but players run past the halves:
/// so it is one level finer than what they see now.
const Mesh& FormToCut(const ZombieBehaviour& zombie)
{
    const int shown = zombie.LODGroup() ? zombie.LODGroup()->CurrentLevel() : 0;
    const auto& forms = zombie.SkinnedMeshRenderers();
    return *forms[static_cast<size_t>(std::clamp(shown - 1, 0, static_cast<int>(forms.size()) - 1))]->SharedMesh();
}

/// The body as it is seen now, in its renderer's own space.
MeshData AsItStands(const Mesh& form, SkinnedMeshRenderer& body)
{
    const auto mesh = form.Data();
    const Matrix4 toBody = body.Transform().WorldToLocal();
    std::vector<Matrix4> bones;
    for (const Ref<SceneObject>& bone : body.Bones())
        bones.push_back(toBody * bone->Transform().LocalToWorld() * mesh->bindPoses[bones.size()]);
    return PosedMesh(*mesh, bones);
}

/// How far its feet are below the place where it stands: divers wait with only their helmets above it.
float Depth(const MeshData& body)
{
    float lowest = 0.0f;
    for (const Vector3& corner : body.positions)
        lowest = std::min(lowest, corner.y);
    return -lowest;
}

/// A mesh that is at rest when the bones are where they are now.
std::shared_ptr<Mesh> BoundTo(MeshData half, const std::vector<Ref<SceneObject>>& bones, const SkinnedMeshRenderer& on)
{
    for (size_t bone = 0; bone < half.bindPoses.size(); ++bone)
        half.bindPoses[bone] = bones[bone]->Transform().WorldToLocal() * on.Transform().LocalToWorld();
    auto mesh = std::make_shared<Mesh>();
    mesh->SetData(std::move(half));
    return mesh;
}

/// Puts the upper half on the damage rig, in the body's present pose.
std::shared_ptr<Mesh> BindUpperHalf(ZombieBehaviour& zombie, MeshData half)
{
    SkinnedMeshRenderer& upper = *zombie.SkinnedMeshRenderers()[1];
    const auto& bodyBones = zombie.GetBodyMeshRenderer()->Bones();
    const auto& bones = zombie.DamageBones();
    std::vector<Vector3> atRest;
    for (size_t bone = 0; bone < bones.size(); ++bone)
    {
        const engine::Transform& pose = bodyBones[bone]->Transform();
        atRest.push_back(bones[bone]->Transform().LocalPosition());
        bones[bone]->Transform().SetPositionAndRotation(pose.Position(), pose.Rotation());
    }
    const std::shared_ptr<Mesh> mesh = BoundTo(std::move(half), bones, upper);
    // A clip moves bones away from where it finds them, and has to end on the ground.
    for (size_t bone = 0; bone < bones.size(); ++bone)
        bones[bone]->Transform().SetLocalPosition(atRest[bone]);
    zombie.TakeDamageRig();
    return mesh;
}

/// The half ends with the zombie's life; a later life may have a cut of its own by then.
engine::Routine CoCleanup(Ref<ZombieBehaviour> zombie, Ref<Mesh> upperHalf)
{
    constexpr float Lifetime = 6.0f; // seconds
    co_await engine::Seconds(Lifetime);
    if (zombie && upperHalf)
        zombie->LeaveDamageRig();
}

} // namespace

void ExtraImpactVFXComponent::Describe(engine::TypeBuilder<ExtraImpactVFXComponent>& type)
{
    type.Field("m_effectPool", &ExtraImpactVFXComponent::m_effectPool);
}

void ExtraImpactVFXComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    if (m_effectPool.HasData())
        m_effectPool.Initialise(GetObject());
}

void SlicerEffect::Describe(engine::TypeBuilder<SlicerEffect>& type)
{
    using Self = SlicerEffect;
    type.Field("m_yPosMin", &Self::m_yPosMin)
        .Field("m_yPosMax", &Self::m_yPosMax)
        .Field("m_upperBodyAnimations", &Self::m_upperBodyAnimations)
        .Field("m_bloodvfx", &Self::m_bloodvfx);
}

void SlicerEffect::HandleContact(SceneObject& contact, const Vector3& hit, const Vector3& normal) const
{
    auto* zombie = contact.GetComponent<ZombieBehaviour>();
    if (!zombie || zombie->SkinnedMeshRenderers().size() < 2)
        return;
    RemoveLimbs(*zombie);
    Slice(*zombie, hit, normal);
}

/// Or hands that hung below the cut would stay with the legs.
void SlicerEffect::RemoveLimbs(ZombieBehaviour& zombie)
{
    for (const std::string_view name : {"shoulder_L", "shoulder_R"})
        if (SceneObject* shoulder = ExtensionMethods::FindInChildren(*zombie.GetObject(), name))
            zombie.RemoveLimb(*shoulder);
}

void SlicerEffect::Slice(ZombieBehaviour& zombie, const Vector3& hit, const Vector3& normal) const
{
    for (const auto& further : zombie.SkinnedMeshRenderers() | std::views::drop(2))
        further->SetEnabled(false);
    SkinnedMeshRenderer& body = *zombie.GetBodyMeshRenderer();
    const MeshData whole = AsItStands(FormToCut(zombie), body);
    // On a wall or down in the water, all of the body is higher or lower than its place.
    const float depth = Depth(whole), feet = zombie.Lift() - depth, height = zombie.Height() - feet;
    const float cut = std::min(std::max(hit.y - feet, height * m_yPosMin), height * m_yPosMax);
    const Vector3 point(0.0f, cut - depth, 0.0f);
    MeshHalves halves = CutMesh(whole, point, normal, CutColour);
    if (halves.upper.indices.empty() || halves.lower.indices.empty())
    {
        engine::Log::Error("Failed to cut " + zombie.Name() + " (" + VectorText(normal) + ", " + VectorText(point) +
                           "), m = " + (halves.lower.indices.empty() ? "" : halves.lower.name));
        return;
    }

    if (zombie.LODGroup())
        zombie.LODGroup()->SetEnabled(false);
    zombie.MakeDamageRig();
    zombie.DamageAnimation()->Transform().SetLocalPosition(-depth * Vector3::Up()); // the half of a diver sinks
    const auto upper = BindUpperHalf(zombie, std::move(halves.upper));
    const auto lower = BoundTo(std::move(halves.lower), body.Bones(), body);
    body.SetSharedMesh(lower.get());
    for (int renderer = 0; renderer < 4; ++renderer)
        zombie.ReplaceMesh(renderer, renderer == 1 ? upper : lower);
    DropUpperBody(zombie);
    Spray(zombie, height > 0.0f ? cut / height : 0.0f);
    if (zombie.HairRenderer())
        zombie.HairRenderer()->SetEnabled(false);
    if (auto* wounds = zombie.GetComponent<ZombieWoundController>()) // they would hang where the chest was
        wounds->DisableAll();
    GameContext::Instance()->WorldManager->StartRoutine(CoCleanup(&zombie, upper.get()));
}

void SlicerEffect::DropUpperBody(const ZombieBehaviour& zombie) const
{
    if (m_upperBodyAnimations.empty())
        return;
    engine::AnimationClip& fall = *ListUtils::RandomItem(m_upperBodyAnimations);
    zombie.DamageAnimation()->AddClip(&fall);
    zombie.DamageAnimation()->Play(fall.Name());
}

void SlicerEffect::Spray(const ZombieBehaviour& zombie, float share) const
{
    ParticleEffectPool* sprays = m_bloodvfx ? &m_bloodvfx->EffectPool() : nullptr;
    SceneObject* spray = sprays && sprays->Initialised() ? sprays->AllocateEffect() : nullptr;
    if (!spray)
        return;
    SceneObject& rig = *zombie.DamageAnimation()->GetObject();
    sprays->AddToActive(*spray, zombie.BloodVFXAttachmentPoint() ? *zombie.BloodVFXAttachmentPoint() : rig);
    spray->SetParent(&rig, engine::Keep::Local);
    spray->Transform().SetLocalPosition({0.0f, (share + 1.0f) / rig.Transform().LocalScale().y, 0.0f});
    spray->Transform().SetRotation(engine::Quaternion::LookRotation(rig.Transform().Forward(), -rig.Transform().Up()));
}
