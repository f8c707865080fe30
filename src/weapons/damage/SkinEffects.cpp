/*
 * Changes the skin of zombies that are hit or blown up by adding a material instance and animating
 * its shader values frame by frame. The base component decides which events count and hands the
 * zombie to Apply, which the burn and disrupt components fill in. Both start a routine on the
 * world manager rather than on themselves, and the routines hold references that they test again
 * after each wait.
 */
#include "weapons/damage/SkinEffects.h"

#include "engine/maths/Numbers.h"
#include "engine/picture/Material.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "zombies/ZombieBehaviour.h"

using engine::Material;
using engine::Ref;
using engine::Time;

namespace
{

engine::Routine SpreadBurn(Ref<Material> material, float seconds)
{
    constexpr engine::ShaderValueId Threshold = "_Threshold";
    constexpr float Unburnt = 1.1f;
    co_await engine::NextFrame();
    // A threshold already under 1.1 ends the routine, so a burn that has begun on this same
    // material keeps its pace instead of starting over.
    if (!material || material->Values().GetFloat(Threshold) < Unburnt)
        co_return;
    // The material may go away between frames, so it is tested before each step. With zero seconds
    // the loop never runs, which also keeps the division below from dividing by zero.
    for (const float end = Time::Level() + seconds; material && Time::Level() < end;)
    {
        // The threshold falls from 1.1 towards 0: half a second into a burn of 2 seconds it is 1.1
        // × 0.75 = 0.825.
        material->Values().Set(Threshold, Unburnt * engine::Clamp01((end - Time::Level()) / seconds));
        co_await engine::NextFrame();
    }
}

} // namespace

void BurnSkin(ZombieBehaviour& zombie, const Material& material, float seconds)
{
    GameContext::Instance()->WorldManager->StartRoutine(SpreadBurn(&zombie.AddMaterialInstance(material), seconds));
}

void ZombieSkinEffectComponent::Describe(engine::TypeBuilder<ZombieSkinEffectComponent>& type)
{
    type.Field("m_appliedToExplodedZombies", &ZombieSkinEffectComponent::m_appliedToExplodedZombies);
}

void ZombieSkinEffectComponent::PostZombieDamaged(engine::SceneObject& target, const DamageInfo&)
{
    if (auto* zombie = target.GetComponent<ZombieBehaviour>())
        Apply(*zombie);
}

void ZombieSkinEffectComponent::ZombieExplode(engine::SceneObject& target)
{
    // An ordinary hit always reaches Apply; an explosion does so only if the content asks for it.
    if (auto* zombie = target.GetComponent<ZombieBehaviour>(); zombie && m_appliedToExplodedZombies)
        Apply(*zombie);
}

void ZombieBurnEffectComponent::Describe(engine::TypeBuilder<ZombieBurnEffectComponent>& type)
{
    using Self = ZombieBurnEffectComponent;
    type.Field("m_floatingCurrentMaterial", &Self::m_floatingCurrentMaterial)
        .Field("m_burningSkinMaterial", &Self::m_burningSkinMaterial)
        .Field("m_burningEffectDuration", &Self::m_burningEffectDuration);
}

void ZombieBurnEffectComponent::Apply(ZombieBehaviour& zombie)
{
    if (m_burningSkinMaterial && !zombie.Stunned())
        BurnSkin(zombie, *m_burningSkinMaterial, m_burningEffectDuration);
    if (m_floatingCurrentMaterial)
        zombie.AddMaterialInstance(*m_floatingCurrentMaterial);
}

void ZombieDisruptEffectComponent::Describe(engine::TypeBuilder<ZombieDisruptEffectComponent>& type)
{
    using Self = ZombieDisruptEffectComponent;
    type.Field("m_disruptSkinMaterial", &Self::m_disruptSkinMaterial)
        .Field("m_disruptEffectDuration", &Self::m_disruptEffectDuration)
        .Field("m_uvOffsetStart", &Self::m_uvOffsetStart)
        .Field("m_uvOffsetEnd", &Self::m_uvOffsetEnd)
        .Field("m_alphaCutoffCurve", &Self::m_alphaCutoffCurve)
        .Field("m_pushOutCurve", &Self::m_pushOutCurve);
}

void ZombieDisruptEffectComponent::Apply(ZombieBehaviour& zombie)
{
    if (m_disruptSkinMaterial && !zombie.Stunned())
        GameContext::Instance()->WorldManager->StartRoutine(
            Disrupt(this, &zombie.AddMaterialInstance(*m_disruptSkinMaterial)));
}

engine::Routine ZombieDisruptEffectComponent::Disrupt(Ref<ZombieDisruptEffectComponent> effect, Ref<Material> material)
{
    // Static, with references in place of this, because the component may be gone before the
    // routine ends.
    co_await engine::NextFrame();
    // The duration is read anew each frame, and only after the component has been found to exist.
    for (const float start = Time::Level();
         effect && material && Time::Level() < start + effect->m_disruptEffectDuration;)
    {
        // With a duration of 2 seconds, half a second in gives a share of 0.25; offsets from 0 to
        // 1 then shift the texture by 0.25 both ways.
        const float share = engine::Clamp01((Time::Level() - start) / effect->m_disruptEffectDuration);
        const float offset = engine::Lerp(effect->m_uvOffsetStart, effect->m_uvOffsetEnd, share);
        material->Values().Set("_Cutoff", effect->m_alphaCutoffCurve.Evaluate(share));
        material->Values().Set("_DisplaceStrength", effect->m_pushOutCurve.Evaluate(share));
        material->SetTextureOffset("_MainTex", {offset, offset});
        co_await engine::NextFrame();
    }
}
