#pragma once

#include "base/Enum.h"
#include "engine/assets/Asset.h"
#include "graphics/particles/ParticleEffectPool.h"
#include "weapons/WeaponComponent.h"

#include <memory>
#include <vector>

namespace engine
{
class Material;
class Renderer;
} // namespace engine
class DualMuzzleFlashComponent;
class ZombieBehaviour;

/// How the rounds on a weapon look.
class SpecialRoundMaterialData : public engine::DataAsset
{
    ENGINE_TYPE(SpecialRoundMaterialData, engine::DataAsset)

public:
    /// From now on these, where given.
    void Keep(std::shared_ptr<engine::Material> special, std::shared_ptr<engine::Material> usual);

    engine::Ref<engine::Material> SpecialMaterial;
    engine::Ref<engine::Material> DefaultMaterial;

private:
    std::shared_ptr<engine::Material> m_keptSpecial;
    std::shared_ptr<engine::Material> m_keptDefault;
};

/// Every few rounds one is special: it shows on the weapon, flashes in its own way, and whom it hits turns to dust.
class SpecialRoundComponent : public WeaponComponent
{
    ENGINE_TYPE(SpecialRoundComponent, WeaponComponent)

public:
    static constexpr const char* SPECIAL_SHOT_AUDIO_KEY = "SpecialShot";

    enum class PositionOfReloadForAnimation : int32_t
    {
        startReload,
        endReload,
    };
    ENUM_NAMES_IN_CLASS(PositionOfReloadForAnimation, startReload, endReload)

    /// 0: the next one.
    int ShotsToSpecial() const { return m_shotsToSpecial; }
    // It takes copies.
    void SetSpecialRoundMaterial(const engine::Material& material);
    void SetDefaultRoundMaterial(const engine::Material& material);
    void SetBulletRenderersForReloading(PositionOfReloadForAnimation state);

    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void OnEquip() override { UpdateVisual(); }
    void PostWeaponAction() override { OnAfterShot(); }
    void PostZombieDamaged(engine::SceneObject& target, const DamageInfo& damageInfo) override;
    void ReloadStart() override { SetBulletRenderersForReloading(PositionOfReloadForAnimation::startReload); }

protected:
    void OnCreate() override;
    void OnDestroy() override;

    virtual void UpdateVisual();
    virtual void OnAfterShot();

    void RollSpacing();
    /// After a shot, for the next.
    void ChooseFlash() const;
    void CountDown();
    /// So many, all plain.
    void ShowRounds(int count) const;
    /// Nothing where the model has no such round.
    void PaintRound(int index, bool special) const;

    int m_shotsToSpecial = 0;

private:
    void Dissolve(ZombieBehaviour& zombie);

    ParticleEffectPool m_impactEffectPool;
    engine::Ref<DualMuzzleFlashComponent> m_specialMuzzleFlash;
    engine::Ref<SpecialRoundMaterialData> m_materialData;
    std::vector<engine::Ref<engine::Renderer>> m_bulletRenderers;
    // Shots from one special round to the next: from the lowest level to the highest
    int m_maxRangeStartValue = 0;
    int m_minRangeStartValue = 0;
    int m_maxRangeEndValue = 0;
    int m_minRangeEndValue = 0;
    float m_startSizeMin = 2.0f; // of the dust
    float m_startSizeMax = 4.0f;
    bool m_doCasesDissapear = true; // without it the first shot is special

    std::shared_ptr<engine::Material> m_specialRoundMaterial;
    std::shared_ptr<engine::Material> m_defaultRoundMaterial;
    int m_specialMin = 0; // at the weapon's level
    int m_specialMax = 10;
};
