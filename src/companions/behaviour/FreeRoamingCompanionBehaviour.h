#pragma once

#include "companions/behaviour/CompanionBehaviour.h"

class FreeRoamingCompanionData;

/// A companion that never stays in one place: it runs now here, now there around the player, through whatever stands in
/// its way.
class FreeRoamingCompanionBehaviour : public CompanionBehaviour
{
    ENGINE_TYPE(FreeRoamingCompanionBehaviour, CompanionBehaviour)

public:
    void OnBeforeInit(LevelDefinitionHeader& header, CompanionDefinition& definition) override;
    float TargetDistanceAhead() const override;
    float XDistanceMinimum() const override;

    ParticleEffectPool EffectsPool; // made of the template's settings
    CompanionSkill::Data SkillData; // of running wild, at its level

protected:
    void OnInit() override;
    void AddSkill(const CompanionSkill* skill) override;
    uint32_t GetCollisionLayers() const override { return 0; } // it runs round nothing
    bool HasWayTo(const ZombieBehaviour&) const override { return true; }
    float TrimHorizontalMovement(float x) const override { return x; }
    std::optional<float> FindWallAlong(const Vector3&, const Vector3&) const override { return {}; }
    void UpdateRotation() override;
    void CheckForRetreat() override;
    void OnCapsuleContact(const engine::CapsuleContact& contact) override;

private:
    const FreeRoamingCompanionData& RoamingData() const;
    engine::Routine Roam();
    void PickNextPosition();
    /// From itself to where it is heading.
    Vector3 Way() const;

    ParticleEffectPoolData m_specialEffects;
    int m_positionSetNumber = -1;
    int m_positionIndex = -1;
    float m_lastPositionChangeTime = 0.0f; // seconds of the level
    float m_currentPositionDuration = 0.0f;
};
