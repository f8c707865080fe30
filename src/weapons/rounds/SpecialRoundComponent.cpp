/*
 * Counts shots down to a special round, marks that round on the model and kills the zombie it
 * hits. Init turns the weapon's level into a range of spacings; after each shot the flash is set
 * for the next one, the counter moves on and the rounds are repainted. Flash, paint and hit all
 * read the same counter, and a hit is deadly once it is down to 0. A hit therefore has to be
 * handled before PostWeaponAction counts the same shot.
 */
#include "weapons/rounds/SpecialRoundComponent.h"

#include "engine/maths/Numbers.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/picture/LodGroup.h"
#include "engine/picture/SkinnedMeshRenderer.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/attacking/PlayerAttack.h"
#include "utils/random/RNGUtils.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/AmmoComponent.h"
#include "weapons/flashes/DualMuzzleFlashComponent.h"
#include "weapons/models/CommonWeaponObjectsLocator.h"
#include "weapons/sound/AudioComponent.h"
#include "zombies/ZombieDamage.h"
#include "zombies/gore/ZombieWoundController.h"

#include <cmath>
#include <limits>

using engine::Material;

void SpecialRoundMaterialData::Describe(engine::TypeBuilder<SpecialRoundMaterialData>& type)
{
    type.Field("SpecialMaterial", &SpecialRoundMaterialData::SpecialMaterial)
        .Field("DefaultMaterial", &SpecialRoundMaterialData::DefaultMaterial);
}

// The asset takes a share in the ownership, so the material outlives the component that made it. A
// null argument leaves the earlier material in place.
void SpecialRoundMaterialData::Keep(std::shared_ptr<Material> special, std::shared_ptr<Material> usual)
{
    if (special)
        SpecialMaterial = (m_keptSpecial = std::move(special)).get();
    if (usual)
        DefaultMaterial = (m_keptDefault = std::move(usual)).get();
}

void SpecialRoundComponent::Describe(engine::TypeBuilder<SpecialRoundComponent>& type)
{
    using Self = SpecialRoundComponent;
    type.Field("m_impactEffectPool", &Self::m_impactEffectPool)
        .Field("m_specialMuzzleFlash", &Self::m_specialMuzzleFlash)
        .Field("m_materialData", &Self::m_materialData)
        .Field("m_bulletRenderers", &Self::m_bulletRenderers)
        .Field("m_maxRangeStartValue", &Self::m_maxRangeStartValue)
        .Field("m_minRangeStartValue", &Self::m_minRangeStartValue)
        .Field("m_maxRangeEndValue", &Self::m_maxRangeEndValue)
        .Field("m_minRangeEndValue", &Self::m_minRangeEndValue)
        .Field("m_startSizeMin", &Self::m_startSizeMin)
        .Field("m_startSizeMax", &Self::m_startSizeMax)
        .Field("m_doCasesDissapear", &Self::m_doCasesDissapear);
}

void SpecialRoundComponent::OnCreate()
{
    if (m_materialData && m_materialData->DefaultMaterial)
        SetDefaultRoundMaterial(*m_materialData->DefaultMaterial);
    if (m_materialData && m_materialData->SpecialMaterial)
        SetSpecialRoundMaterial(*m_materialData->SpecialMaterial);
}

void SpecialRoundComponent::OnDestroy()
{
    m_impactEffectPool.Cleanup();
    // Hands this component's copies to the asset, so that the next one created from it starts with
    // the same look.
    if (m_materialData)
        m_materialData->Keep(m_specialRoundMaterial, m_defaultRoundMaterial);
}

void SpecialRoundComponent::SetSpecialRoundMaterial(const Material& material)
{
    m_specialRoundMaterial = std::make_shared<Material>(material);
}

void SpecialRoundComponent::SetDefaultRoundMaterial(const Material& material)
{
    m_defaultRoundMaterial = std::make_shared<Material>(material);
}

void SpecialRoundComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    // Level 5 of 10 gives 0.5. Bounds of 8 at the lowest and 3 at the highest level then meet at
    // 5.5, which is rounded up to 6.
    const float share =
        static_cast<float>(weapon->WeaponLevel()) / static_cast<float>(weapon->Definition().NumWeaponLevels());
    const auto atLevel = [share](int lowest, int highest) {
        return static_cast<int>(
            std::ceil(engine::Lerp(static_cast<float>(lowest), static_cast<float>(highest), share)));
    };
    m_specialMin = atLevel(m_minRangeStartValue, m_minRangeEndValue);
    m_specialMax = atLevel(m_maxRangeStartValue, m_maxRangeEndValue);
    m_impactEffectPool.Initialise(nullptr);
    if (m_doCasesDissapear)
    {
        RollSpacing();
        UpdateVisual();
    }
    // Renderers set on the component itself win; the model's own list is a fallback for an empty
    // one.
    if (const auto* parts = GetComponentInParents<CommonWeaponObjectsLocator>(); parts && m_bulletRenderers.empty())
        m_bulletRenderers = parts->BulletRenderers;
    if (!m_specialMuzzleFlash)
        m_specialMuzzleFlash = GetComponentInParents<DualMuzzleFlashComponent>();
}

// The countdown

void SpecialRoundComponent::RollSpacing()
{
    // One less than the spacing, because the special shot counts too: a spacing of 5 is stored as
    // 4, four plain shots bring it to 0, and the fifth is special.
    m_shotsToSpecial = RNGUtils::Range(m_specialMin - 1, m_specialMax - 1);
}

void SpecialRoundComponent::OnAfterShot()
{
    ChooseFlash();
    CountDown();
}

void SpecialRoundComponent::ChooseFlash() const
{
    // Runs before the countdown, so 1 here means that the counter will stand at 0 when the next
    // shot is fired. Any other value puts the usual flash back.
    if (m_specialMuzzleFlash)
        m_specialMuzzleFlash->FireSecondary = m_shotsToSpecial == 1;
}

void SpecialRoundComponent::CountDown()
{
    // At 0 the shot just fired was the special one, so a new spacing begins.
    if (m_shotsToSpecial < 1)
        RollSpacing();
    else
        --m_shotsToSpecial;
    UpdateVisual();
}

// The rounds on the model

void SpecialRoundComponent::UpdateVisual()
{
    ShowRounds(m_weapon->AmmoCount() + 1); // and the one that was just fired
    // Renderer 0 stands for the next round to be fired, so the counter doubles as an index: with 5
    // rounds left and 2 plain shots to go, renderer 2 is painted. A special round beyond this clip
    // is not shown.
    if (m_shotsToSpecial < m_weapon->AmmoCount())
        PaintRound(m_shotsToSpecial, true);
}

void SpecialRoundComponent::SetBulletRenderersForReloading(PositionOfReloadForAnimation state)
{
    const AmmoComponent& ammo = *m_weapon->AmmoComponent();
    ShowRounds(state == PositionOfReloadForAnimation::startReload ? ammo.OldAmmo() : ammo.AmmoStored());
}

void SpecialRoundComponent::ShowRounds(int count) const
{
    for (int index = 0; index < std::ssize(m_bulletRenderers); ++index)
    {
        m_bulletRenderers[static_cast<size_t>(index)]->SetEnabled(index < count);
        // Painting every round plain wipes the last mark, so a caller has to paint the special
        // round after this, not before.
        PaintRound(index, false);
    }
}

void SpecialRoundComponent::PaintRound(int index, bool special) const
{
    // The counter may be larger than the number of rounds on the model, so an index out of range
    // is passed over.
    if (index >= 0 && index < std::ssize(m_bulletRenderers))
        m_bulletRenderers[static_cast<size_t>(index)]->SetSharedMaterial(
            (special ? m_specialRoundMaterial : m_defaultRoundMaterial).get());
}

// The hit

void SpecialRoundComponent::PostZombieDamaged(engine::SceneObject& target, const DamageInfo& damageInfo)
{
    auto* zombie = target.GetComponent<ZombieBehaviour>();
    if (m_shotsToSpecial > 0 || !zombie)
        return;
    // A copy, since the original's fatal flag is needed below to tell whether the shot had already
    // killed.
    DamageInfo deadly = damageInfo;
    // Infinite, so that no amount of health is enough to survive it.
    deadly.damageAmount = std::numeric_limits<float>::infinity();
    GameContext::Instance()->ZombieDamage->WeaponDamageZombie(target, deadly);
    // Reported here when this second damage made the kill; if the first had been fatal, the attack
    // would hear of the same death again.
    if (deadly.fatal && !damageInfo.fatal) // the shot itself knows only of a wound
        m_weapon->PlayerAttack->OnZombieHit(target, deadly);
    if (auto* audio = m_weapon->GetComponent<AudioComponent>())
        audio->TriggerAudio(SPECIAL_SHOT_AUDIO_KEY);
    Dissolve(*zombie);
}

// Hides the body and its wounds first and then looks for an effect, so the zombie vanishes even
// when the pool has none to give.
void SpecialRoundComponent::Dissolve(ZombieBehaviour& zombie)
{
    zombie.ToggleRenderers(false);
    if (auto* wounds = zombie.GetComponent<ZombieWoundController>())
        wounds->DisableAll();
    if (zombie.LODGroup()) // or the body has no shape to give from afar
        zombie.LODGroup()->SetEnabled(false);
    engine::SceneObject* effect = m_impactEffectPool.HasData() ? m_impactEffectPool.AllocateEffect() : nullptr;
    if (!effect)
        return;
    if (auto* dust = effect->GetComponentInChildren<engine::ParticleSystem>())
    {
        // The dust takes its shape from the body's mesh, and has to be given it before the effect
        // is played.
        dust->SetSurface(zombie.GetBodyMeshRenderer());
        dust->SetStartSize({m_startSizeMin, m_startSizeMax});
    }
    m_impactEffectPool.PlayEffect(*effect, *zombie.GetObject(),
                                  ParticleEffectPool::AttachmentType::MATCH_TRANSFORM_ON_FIRST_FRAME_ONLY);
}
