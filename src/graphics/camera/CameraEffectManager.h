#pragma once

#include "engine/objects/Component.h"
#include "graphics/quality/QualitySetting.h"

#include <string_view>

class CharacterData;
class BloomOptimized;
class GhostGlowPostProcess;
class LevelDefinition;

/// Says which effects of the player's eyes the device can afford, and adds what the hero of the day sees with.
class CameraEffectManager : public engine::Component
{
    ENGINE_TYPE(CameraEffectManager, engine::Component)

public:
    ::GhostGlowPostProcess* GhostGlowPostProcess() const { return m_ghostGlowPostProcess.get(); }
    /// Tells whether they are on now.
    bool TurnOnGhostGlowEffects();
    /// For the effects of some heroes.
    void SetAnimationTrigger(std::string_view trigger) const;

protected:
    void OnStart() override;

private:
    void OnLevelLoaded(const LevelDefinition& level);
    void LoadCharacterCameraEffects(CharacterData* character);

    engine::Ref<::GhostGlowPostProcess> m_ghostGlowPostProcess; // of the hands, which have a camera of their own
    engine::Ref<::GhostGlowPostProcess> m_worldGhostGlow;
    QualitySetting m_ghostGlowMinQualitySetting = QualitySetting::Low;
    engine::Ref<BloomOptimized> m_bloomOptimised;
    QualitySetting m_bloomMinQualitySetting = QualitySetting::High;
};
