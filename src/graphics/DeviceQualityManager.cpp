/*
 * Sets the quality at the start and lets any code ask for it through the game context.
 */
#include "graphics/DeviceQualityManager.h"

#include "game/GameContext.h"

void DeviceQualityManager::Initialise()
{
    m_deviceQuality.ApplyDefaultQualitySetting();
    // Comes second so that a saved choice replaces the default.
    m_deviceQuality.LoadAndApplyProfileQuality();
}

QualitySetting DeviceQualityManager::CurrentQuality()
{
    const auto game = GameContext::Instance();
    // Without a game or its manager, the highest quality is assumed.
    return game && game->DeviceQualityManager ? game->DeviceQualityManager->DeviceQuality().CurrentQualitySetting()
                                              : QualitySetting::Max;
}
