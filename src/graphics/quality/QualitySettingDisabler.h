#pragma once

#include "engine/objects/Component.h"
#include "graphics/quality/QualitySetting.h"

#include <vector>

class DeviceQuality;
class ParticleGroup;

/// For what weak devices do without: switches its object on only from a quality on.
class QualitySettingDisabler : public engine::Component
{
    ENGINE_TYPE(QualitySettingDisabler, engine::Component)

public:
    QualitySetting ActiveAtQualitySetting() const { return m_activeAtQualitySetting; }
    void Init();

protected:
    void OnStart() override;

private:
    void OnDeviceQualitySettingChanged(DeviceQuality&) { Init(); }

    QualitySetting m_activeAtQualitySetting = QualitySetting::Low;
    std::vector<engine::Ref<ParticleGroup>> m_particleGroups; // above it; what is off here never plays with them again
};
