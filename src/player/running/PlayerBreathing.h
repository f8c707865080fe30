#pragma once

#include "base/Enum.h"
#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "game/RunIntensity.h"

#include <cstdint>

class PlayerDeath;

/// How hard the player breathes: the harder the run presses, the heavier.
class PlayerBreathing : public engine::Component
{
    ENGINE_TYPE(PlayerBreathing, engine::Component)

public:
    /// The name is part of the sound's.
    enum class BreathingRate : int32_t
    {
        Moderate,
        Heavy,
        VeryHeavy,
        Unset,
    };
    ENUM_NAMES_IN_CLASS(BreathingRate, Moderate, Heavy, VeryHeavy, Unset)

    /// The old rate, then the new one; both are the same at the start.
    engine::Event<BreathingRate, BreathingRate> OnBreathingRateChanged;

protected:
    void OnStart() override;

private:
    void OnIntensityChanged(RunIntensity from, RunIntensity to);

    engine::Ref<PlayerDeath> m_playerDeath;
    BreathingRate m_breathingRate = BreathingRate::Moderate;
};
