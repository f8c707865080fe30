/*
 * Finds the nodes, renderers and bones of a zombie's model once, then changes them during a life
 * and puts them back at its end. OnCreate fills the renderer list that nearly all the later work
 * walks: index 0 is the body, index 1 the part that can follow the damage rig. RememberMeshes has
 * to run before ReplaceMesh, because RestoreBody ends in RestoreMeshes, which compares each
 * renderer with what was remembered. Added materials are owned here while the renderers only refer
 * to them, so they are taken off the renderers before they are destroyed. Limbs are only noted
 * when removed, and HideRemovedLimbs shrinks them.
 */
#include "zombies/ZombieBody.h"

#include "engine/animation/AnimationClip.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/maths/Numbers.h"
#include "engine/objects/Objects.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/picture/ContactShade.h"
#include "engine/picture/LodGroup.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/SkinnedMeshRenderer.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/world/Tags.h"
#include "utils/scene/SceneExtensions.h"

#include <algorithm>
#include <limits>
#include <utility>

using engine::Inactive;
using engine::Material;
using engine::Ref;
using engine::SceneObject;
using engine::SkinnedMeshRenderer;
using engine::Vector3;

namespace
{
// In the order of the BodyPart values, as FindLocators stores the node for tag i in
// m_bodyParts[i]. A change in one order needs the same change in the other.
constexpr std::string_view BodyPartTags[] = {Constants::TagLocatorTargetHead,    Constants::TagLocatorTargetChest,
                                             Constants::TagLocatorTargetLeftArm, Constants::TagLocatorTargetRightArm,
                                             Constants::TagLocatorTargetLeftLeg, Constants::TagLocatorTargetRightLeg};
constexpr float UsualHeight = 2.0f;
constexpr float Hidden = 0.001f; // size of a limb that is gone

/// As open as a body is where it was cut.
void ShowInside(SkinnedMeshRenderer& renderer, bool shows)
{
    constexpr float BothSides = 0.0f;
    // The whole set is read, changed and handed back, so that other values set on this renderer
    // stay.
    engine::ShaderValues values = renderer.Values();
    if (shows)
        values.Set("_Cull", BothSides);
    else
        values.Remove("_Cull");
    renderer.SetValues(std::move(values));
}
} // namespace

void ZombieBody::Describe(engine::TypeBuilder<ZombieBody>& type)
{
    type.Field("m_animComponent", &ZombieBody::m_animComponent)
        .Field("m_lodGroup", &ZombieBody::m_lodGroup)
        .Field("m_skinnedMeshRenderers", &ZombieBody::m_skinnedMeshRenderers)
        .Field("m_hairRenderer", &ZombieBody::m_hairRenderer)
        .Field("m_clothes", &ZombieBody::m_clothes)
        .Field("m_hipsRootNodeNameOverride", &ZombieBody::m_hipsRootNodeNameOverride)
        .Field("m_crossSection", &ZombieBody::m_crossSection)
        .Field("m_damageRootBone", &ZombieBody::m_damageRootBone)
        .Field("m_damageBones", &ZombieBody::m_damageBones)
        .Field("m_damageAnimation", &ZombieBody::m_damageAnimation)
        .Field("m_bloodVFXAttachmentPoint", &ZombieBody::m_bloodVFXAttachmentPoint);
}

// Both are defined here and not in the header, where Material is only declared: the unique_ptr
// members need the full type to destroy what they hold.
ZombieBody::ZombieBody() = default;
ZombieBody::~ZombieBody() = default;

void ZombieBody::OnCreate()
{
    // Searched for only when the template lists none. Inactive children count too, or a renderer
    // that is switched off at this moment would be missed for good.
    if (m_skinnedMeshRenderers.empty())
        for (SkinnedMeshRenderer* renderer :
             GetObject()->GetComponentsInChildren<SkinnedMeshRenderer>(Inactive::Include))
            m_skinnedMeshRenderers.push_back(renderer);
    // Later loops use the entries without a check. Those behind an empty entry move up, so indices
    // hold only from here on.
    std::erase(m_skinnedMeshRenderers, nullptr);
    if (!m_lodGroup)
        m_lodGroup = GetObject()->GetComponentInChildren<engine::LodGroup>(Inactive::Include);
    // Needs the renderer list from above. The result is at least 1, even for a body without
    // materials, so ResetMaterials keeps the first slot.
    if (const SkinnedMeshRenderer* body = GetBodyMeshRenderer())
        m_baseMaterialCount = std::max(1, static_cast<int>(body->SharedMaterials().size()));
    m_materialCount = m_baseMaterialCount;
    if (m_animComponent)
        m_animComponent->SetAnimateOffScreen(true); // weapons aim at its limbs, seen or not
    m_hipsRoot = ExtensionMethods::FindInChildren(
        *GetObject(), m_hipsRootNodeNameOverride.empty() ? "hipsRot" : std::string_view(m_hipsRootNodeNameOverride));
    FindLocators();
    m_bloodSplatterLocator = GetObject()->FindBelowByTag(Constants::TagLocatorBloodSplatter);
}

void ZombieBody::FindLocators()
{
    // Only empty slots are looked up, so this can be called again, and after ForgetHead it
    // searches for the head alone.
    for (size_t part = 0; part < std::size(BodyPartTags); ++part)
        if (!m_bodyParts[part])
            m_bodyParts[part] = GetObject()->FindBelowByTag(BodyPartTags[part]);
}

SceneObject* ZombieBody::GetBodypartLocation(BodyPart part) const
{
    // A negative value turns into a huge index here, so the one comparison below rejects it as
    // well as values past the end.
    const auto index = static_cast<size_t>(part);
    return index < std::size(m_bodyParts) ? m_bodyParts[index].get() : nullptr;
}

float ZombieBody::Height() const
{
    const SceneObject* head = HeadTransform();
    return head ? head->Transform().Position().y - Transform().Position().y : UsualHeight;
}

// Looks

SkinnedMeshRenderer* ZombieBody::GetBodyMeshRenderer() const
{
    return m_skinnedMeshRenderers.empty() ? nullptr : m_skinnedMeshRenderers.front().get();
}

void ZombieBody::ToggleRenderers(bool enabled)
{
    // Renderers may have been destroyed since OnCreate.
    std::erase(m_skinnedMeshRenderers, nullptr);
    for (const auto& renderer : m_skinnedMeshRenderers)
        renderer->SetEnabled(enabled);
}

void ZombieBody::ChangeClothes(size_t turn)
{
    if (m_clothes.empty())
        return;
    // The turn wraps around: with 3 sets of clothes, turn 5 takes index 2.
    const auto forms =
        m_clothes[turn % m_clothes.size()]->GetComponentsInChildren<SkinnedMeshRenderer>(Inactive::Include);
    // From the coarsest on, as weak devices go without the finest.
    auto form = forms.rbegin();
    // Both lists are walked from the back until one ends. With 3 renderers of its own and 2 in the
    // clothes, own 2 gets form 1, own 1 gets form 0, and own 0 keeps its mesh.
    for (auto own = m_skinnedMeshRenderers.rbegin(); own != m_skinnedMeshRenderers.rend() && form != forms.rend();
         ++own)
        (*own)->SetSharedMesh((*form++)->SharedMesh());
}

float ZombieBody::Aside() const
{
    return m_animComponent ? m_animComponent->Transform().LocalPosition().x : 0.0f;
}

void ZombieBody::SetAside(float metres)
{
    // Without an animation component Aside() is 0, so setting 0 ends here. Any other distance
    // needs the component.
    if (Aside() == metres)
        return;
    engine::Transform& model = m_animComponent->Transform();
    const Vector3& place = model.LocalPosition();
    model.SetLocalPosition({metres, place.y, place.z});
}

std::pair<float, float> ZombieBody::Reach(const Vector3& place, const Vector3& way) const
{
    // If no part is found these values are returned as they are, with least above most. SlideOff
    // then sees a toRight far below zero and does nothing.
    float least = std::numeric_limits<float>::max(), most = std::numeric_limits<float>::lowest();
    for (const SceneObject* part : {HeadTransform(), Chest(), LeftLeg(), RightLeg()})
        if (part)
        {
            // The length of the offset along the way; it is in metres only if the way has length
            // 1.
            const float reached = Dot(part->Transform().Position() - place, way);
            least = std::min(least, reached);
            most = std::max(most, reached);
        }
    return {least, most};
}

void ZombieBody::SlideOff(const Vector3& middle, const Vector3& right, float halfWidth)
{
    constexpr float Haste = 3.0f; // metres per second
    constexpr float Limb = 0.15f; // metres, half its width
    const auto [least, most] = Reach(middle, right);
    // How far to go until the whole body is past one edge. With halfWidth 1, least -0.2 and most
    // 0.4, that is 1.35 to the right or 1.55 to the left, so it goes right. If either is zero or
    // less, the body is already clear on that side.
    const float toRight = halfWidth + Limb - least, toLeft = halfWidth + Limb + most;
    if (toRight <= 0.0f || toLeft <= 0.0f)
        return;
    // Turns a distance along right into one along X: with right.x at -1, 1.35 becomes -1.35.
    // right.x must not be 0.
    const float way = (toRight < toLeft ? toRight : -toLeft) / right.x;
    // One call moves it by one frame's share, 0.06 m at 0.02 s, and the rest is measured anew in
    // the next call. So it has to be called in every frame until the body is clear.
    SetAside(engine::MoveTowards(Aside(), Aside() + way, Haste * engine::Time::Delta()));
}

void ZombieBody::SetLift(float metres)
{
    if (m_lift == metres)
        return;
    engine::Transform& model = m_animComponent->Transform();
    // Only the difference is added, so height from other sources stays: going from 0.5 to 0.8
    // raises the model by 0.3. The exchange stores the new lift and yields the old one.
    model.SetLocalPosition(model.LocalPosition() + Vector3::Up() * (metres - std::exchange(m_lift, metres)));
    if (auto* shade = GetComponent<engine::ContactShade>())
        shade->SetGroundLift(metres);
}

void ZombieBody::ResetMaterials()
{
    // Compares addresses and not names, so a material of the zombie's own with the same name is
    // not taken for an added one.
    const auto wasAdded = [this](const Ref<Material>& material) {
        return std::ranges::any_of(m_addedMaterials, [&](const auto& added) { return added.get() == material.get(); });
    };
    for (const auto& renderer : m_skinnedMeshRenderers)
    {
        std::vector<Ref<Material>> materials = renderer->SharedMaterials();
        std::erase_if(materials, wasAdded); // a renderer may have fewer of its own than the body
        // Cuts off what goes beyond the zombie's own count, and never lengthens a shorter list:
        // with a count of 2, 3 become 2 and 1 stays 1.
        materials.resize(std::min(materials.size(), static_cast<size_t>(m_materialCount)));
        renderer->SetSharedMaterials(std::move(materials));
    }
    // Last, because this destroys the instances, which the renderers used and wasAdded compared
    // with until now.
    m_addedMaterials.clear();
}

Material& ZombieBody::AddMaterialInstance(const Material& material)
{
    // Materials are matched by name on all renderers, including those that were not added here. On
    // a match the one present is returned unchanged, and nothing is taken over from the argument.
    for (const auto& renderer : m_skinnedMeshRenderers)
        for (const Ref<Material>& present : renderer->SharedMaterials())
            if (present && present->Name() == material.Name())
                return *present;
    // Held by pointer, so the address given to renderers and callers stays the same when the
    // vector grows.
    m_addedMaterials.push_back(std::make_unique<Material>(material));
    Material& added = *m_addedMaterials.back();
    for (const auto& renderer : m_skinnedMeshRenderers)
    {
        std::vector<Ref<Material>> materials = renderer->SharedMaterials();
        materials.resize(std::max<size_t>(materials.size(), 1)); // what is added must not become the skin
        materials.push_back(&added);
        renderer->SetSharedMaterials(std::move(materials));
    }
    return added;
}

void ZombieBody::RemoveMaterialInstance(const Material& material)
{
    // A copy, as the argument may be the very instance that is destroyed at the end, while the
    // name is still being compared.
    const std::string name = material.Name();
    const auto isIt = [&name](const auto& other) { return other && other->Name() == name; };
    for (const auto& renderer : m_skinnedMeshRenderers)
    {
        std::vector<Ref<Material>> materials = renderer->SharedMaterials();
        std::erase_if(materials, isIt);
        renderer->SetSharedMaterials(std::move(materials));
    }
    // After the renderers have let go of it. Until the next AddMaterialInstance, references
    // returned for this name are dead.
    std::erase_if(m_addedMaterials, isIt);
}

void ZombieBody::SetShaderProperty(std::string_view property, const engine::Colour& value)
{
    for (const auto& renderer : m_skinnedMeshRenderers)
        renderer->OwnMaterial().Values().Set(property, value);
}

void ZombieBody::SetShaderProperty(std::string_view property, float value)
{
    for (const auto& renderer : m_skinnedMeshRenderers)
        renderer->OwnMaterial().Values().Set(property, value);
}

void ZombieBody::AttachParticleSystemToRenderer(engine::ParticleSystem& particles) const
{
    // The last renderer gives the surface. Without renderers the particles are left as they were.
    if (!m_skinnedMeshRenderers.empty())
        particles.SetSurface(m_skinnedMeshRenderers.back().get());
}

void ZombieBody::RememberMeshes()
{
    // Entry i belongs to renderer i, and RestoreMeshes relies on that. Call it before the first
    // ReplaceMesh of a life, or a replacement would be remembered as the original.
    for (const auto& renderer : m_skinnedMeshRenderers)
        m_originalMeshes.push_back(renderer->SharedMesh());
}

void ZombieBody::ReplaceMesh(int index, std::shared_ptr<engine::Mesh> mesh)
{
    if (index >= 1 && index < std::ssize(m_skinnedMeshRenderers))
        m_skinnedMeshRenderers[static_cast<size_t>(index)]->SetSharedMesh(mesh.get());
    // The renderer gets only a plain pointer, so the mesh is kept here until RestoreMeshes. This
    // also holds for an index that was out of range.
    m_replacedMeshes.push_back(std::move(mesh));
}

void ZombieBody::RestoreMeshes()
{
    LeaveDamageRig(); // the pool does not wait for a cut to be cleaned up
    // Without RememberMeshes the count is 0, and no mesh is touched.
    const size_t count = std::min(m_originalMeshes.size(), m_skinnedMeshRenderers.size());
    for (size_t i = 0; i < count; ++i)
        if (SkinnedMeshRenderer* renderer = m_skinnedMeshRenderers[i].get())
        {
            if (renderer->SharedMesh() != m_originalMeshes[i].get())
            {
                renderer->SetSharedMesh(m_originalMeshes[i].get());
                // Only a renderer whose mesh was exchanged gets the hips as its root again; the
                // others keep theirs.
                renderer->SetRootBone(m_hipsRoot.get());
            }
            renderer->SetEnabled(true);
        }
    m_originalMeshes.clear();
    // Only now, when the renderers show their original meshes again, may the replacements be
    // released.
    m_replacedMeshes.clear();
    if (m_crossSection)
        m_crossSection->SetActive(false);
}

// The damage rig

void ZombieBody::MakeDamageRig()
{
    // The clip player stands for the whole rig: once it is there, made here or brought by the
    // template, nothing is built again.
    if (m_damageAnimation)
        return;
    SkinnedMeshRenderer& body = *GetBodyMeshRenderer();
    const auto mesh = body.SharedMesh()->Data();
    const auto& bones = body.Bones();
    SceneObject& rig = *SceneObject::Create("DamageRig", bones.front()->Parent());
    // Leads from the space of the mesh to that of the rig, for bones whose parent is not in the
    // list.
    const engine::Matrix4 meshToRig = rig.Transform().WorldToLocal() * body.Transform().LocalToWorld();
    for (size_t bone = 0; bone < bones.size(); ++bone) // parents come before their children
    {
        // When the parent is not in the list, find gives the end, so the index equals the number
        // of bones. That is never below bone, and the copy goes directly under the rig.
        const auto parent = static_cast<size_t>(std::ranges::find(bones, bones[bone]->Parent()) - bones.begin());
        SceneObject* copy =
            SceneObject::Create(bones[bone]->Name(), parent < bone ? m_damageBones[parent].get() : &rig);
        // The inverse bind pose leads from the bone to the mesh, and the parent's bind pose from
        // there to the parent. For unrotated bones at heights 1.5 and 1.0, the child rests 0.5
        // above its parent.
        const engine::Matrix4 atRest =
            (parent < bone ? mesh->bindPoses[parent] : meshToRig) * mesh->bindPoses[bone].Inverse();
        copy->Transform().SetLocalPosition(atRest.TransformPoint(Vector3::Zero()));
        // Copies are kept in the order of the body's bones. The mesh refers to bones by index, so
        // it can change from one set to the other as it is.
        m_damageBones.push_back(copy);
    }
    m_damageRootBone = &rig;
    m_damageAnimation = rig.AddComponent<engine::ClipPlayer>();
    m_damageAnimation->SetAnimateOffScreen(true);
}

void ZombieBody::TakeDamageRig()
{
    // Needs a rig and at least two renderers; neither is checked here.
    SkinnedMeshRenderer& upper = *m_skinnedMeshRenderers[1];
    upper.SetRootBone(m_damageRootBone.get());
    upper.SetBones(m_damageBones);
    ShowInside(upper, true);
}

void ZombieBody::LeaveDamageRig()
{
    // RestoreMeshes calls this for every zombie, so one without a rig or a second renderer is
    // simply passed over.
    if (!m_damageAnimation || m_skinnedMeshRenderers.size() < 2)
        return;
    SkinnedMeshRenderer& body = *GetBodyMeshRenderer();
    m_skinnedMeshRenderers[1]->SetRootBone(body.RootBone());
    m_skinnedMeshRenderers[1]->SetBones(body.Bones());
    ShowInside(*m_skinnedMeshRenderers[1], false);
    // The rig stays for the next cut; only its clips are taken away.
    m_damageAnimation->Stop();
    for (const std::string& clip : m_damageAnimation->ClipNames())
        m_damageAnimation->RemoveClip(clip);
}

// Limbs and things

void ZombieBody::RemoveLimb(SceneObject& limb)
{
    // Only notes the limb; HideRemovedLimbs does the shrinking. A name ending in "_L" counts as
    // left, every other name as right.
    m_zeroJoints.push_back(&limb);
    (limb.Name().ends_with("_L") ? m_amputatedLeft : m_amputatedRight) = true;
}

void ZombieBody::HideRemovedLimbs() const
{
    // Has to run after the clips have posed the limbs in a frame. Whatever hangs below a limb
    // shrinks with it.
    for (const Ref<SceneObject>& limb : m_zeroJoints)
        limb->Transform().SetLocalScale(Vector3::One() * Hidden);
}

void ZombieBody::RestoreBody()
{
    for (const Ref<SceneObject>& limb : m_zeroJoints)
        limb->Transform().SetLocalScale(Vector3::One());
    // Without this, the next HideRemovedLimbs would shrink the restored limbs again.
    m_zeroJoints.clear();
    m_amputatedLeft = m_amputatedRight = false;
    // Props given as objects are destroyed, while those below go back through their pool
    // reference, if it is still valid.
    for (const Ref<SceneObject>& prop : m_addedProps)
        engine::Destroy(prop.get());
    m_addedProps.clear();
    for (GameObjectPoolReference& prop : m_addedPropsRecyclable)
        if (prop.IsValid())
            prop.Dispose();
    m_addedPropsRecyclable.clear();
    RestoreMeshes();
}

void ZombieBody::PrewarmAnimations(const std::vector<Ref<engine::AnimationClip>>& clips)
{
    if (!m_animComponent)
        return;
    for (const Ref<engine::AnimationClip>& clip : clips)
    {
        // Added first, as Play finds the clip by its name. Sample poses the model at once instead
        // of in the next frame, and Stop ends the clip before the next one has its turn.
        m_animComponent->AddClip(clip.get());
        m_animComponent->Play(clip->Name());
        m_animComponent->Sample();
        m_animComponent->Stop();
    }
}
