#pragma once

#include "engine/events/Event.h"
#include "engine/picture/effects/ScreenEffect.h"

namespace engine
{

/// The green, grainy picture of an image intensifier. Off until it is switched on.
class NightVision final : public ScreenEffect
{
    ENGINE_TYPE(NightVision, ScreenEffect)

public:
    bool IsOn() const { return m_on; }
    void SetOn(bool on);
    /// Raised when it is switched, with the new state.
    Event<bool> OnSwitched;

    void AddTo(ScreenEffects& effects) const override;

private:
    float m_gain = 4.0f; // how much brighter the picture becomes
    Colour m_colour = Colour::FromBytes(0x7d, 0xff, 0x8a);
    bool m_on = false;
};

} // namespace engine
