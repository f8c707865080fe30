/*
 * Turns the intensity of the run into a breathing rate and announces it to listeners. The last
 * rate is remembered, so after the opening announcement they hear only of real changes.
 */
#include "player/running/PlayerBreathing.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/RunIntensityManager.h"
#include "player/dying/PlayerDeath.h"

#include <utility>

void PlayerBreathing::Describe(engine::TypeBuilder<PlayerBreathing>& type)
{
    type.Field("m_playerDeath", &PlayerBreathing::m_playerDeath);
}

void PlayerBreathing::OnStart()
{
    if (const auto& intensity = GameContext::Instance()->RunIntensityManager)
        intensity->OnRunIntensityChanged.Add(this, &PlayerBreathing::OnIntensityChanged);
    OnBreathingRateChanged.Raise(m_breathingRate, m_breathingRate);
}

void PlayerBreathing::OnIntensityChanged(RunIntensity, RunIntensity to)
{
    // Once the run is completed or the player is dead, the rate stays at its last value.
    if (GameContext::Instance()->GameModeManager->m_runCompleted || !m_playerDeath->IsAlive())
        return;
    BreathingRate rate;
    switch (to)
    {
    case RunIntensity::Low:
        rate = BreathingRate::Moderate;
        break;
    case RunIntensity::Medium:
        rate = BreathingRate::Heavy;
        break;
    case RunIntensity::High:
        rate = BreathingRate::VeryHeavy;
        break;
    // Other intensities leave the rate as it is.
    default:
        return;
    }
    if (rate == m_breathingRate)
        return;
    // The field is updated before the event, so it already holds the new rate while listeners run.
    const BreathingRate former = std::exchange(m_breathingRate, rate);
    OnBreathingRateChanged.Raise(former, rate);
}
