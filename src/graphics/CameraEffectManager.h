#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"
#include "graphics/QualitySetting.h"

class GhostGlowPostProcess;

/// Says which effects of the player's eyes the device can afford. It knows only the halos that weapons ask for yet.
STAND_IN class CameraEffectManager : public engine::Component
{
    ENGINE_TYPE(CameraEffectManager, engine::Component)

public:
    ::GhostGlowPostProcess* GhostGlowPostProcess() const { return m_ghostGlowPostProcess.get(); }
    /// Tells whether they are on now.
    bool TurnOnGhostGlowEffects();

private:
    engine::Ref<::GhostGlowPostProcess> m_ghostGlowPostProcess;
    QualitySetting m_ghostGlowMinQualitySetting = QualitySetting::Low;
};
