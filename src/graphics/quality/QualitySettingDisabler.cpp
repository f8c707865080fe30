/*
 * Switches its object on or off by comparing the current quality with a threshold. OnStart
 * collects the particle groups, listens for quality changes and runs Init, which each change runs
 * again.
 */
#include "graphics/quality/QualitySettingDisabler.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "graphics/particles/ParticleGroup.h"
#include "graphics/quality/DeviceQualityManager.h"

void QualitySettingDisabler::Describe(engine::TypeBuilder<QualitySettingDisabler>& type)
{
    type.Field("m_activeAtQualitySetting", &QualitySettingDisabler::m_activeAtQualitySetting);
}

void QualitySettingDisabler::OnStart()
{
    for (ParticleGroup* group : GetObject()->GetComponentsInParents<ParticleGroup>())
        m_particleGroups.emplace_back(group);
    const auto game = GameContext::Instance();
    if (!game || !game->DeviceQualityManager)
        return;
    game->DeviceQualityManager->DeviceQuality().OnQualitySettingChanged.Add(
        this, &QualitySettingDisabler::OnDeviceQualitySettingChanged);
    Init();
}

void QualitySettingDisabler::Init()
{
    const QualitySetting quality = DeviceQualityManager::CurrentQuality();
    // None is 99 and would pass the comparison, so it is ruled out first. With a threshold of High
    // (2), Medium (1) switches the object off and Max (3) on.
    GetObject()->SetActive(quality != QualitySetting::None && quality >= m_activeAtQualitySetting);
    if (GetObject()->ActiveSelf())
        return;
    for (const auto& group : m_particleGroups)
        if (group)
            group->RemoveSystemsOn(*GetObject());
}
