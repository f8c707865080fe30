#pragma once

#include "engine/objects/Component.h"

namespace engine
{
class Graphic;
}

/// On the player's camera: a picture before their eyes, a visor or a veil, that weapons show and fade.
class HudOverrideEnabler : public engine::Component
{
    ENGINE_TYPE(HudOverrideEnabler, engine::Component)

public:
    bool IsEnabled() const;
    void Enable(bool on);
    void SetOpacity(float newOpacity);

private:
    engine::Ref<engine::Graphic> m_image;
};
