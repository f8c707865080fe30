#pragma once

#include "engine/picture/effects/ScreenEffect.h"

namespace engine
{

/// Leaves only soft shapes: for a picture that lies behind a menu. While time stands still, that picture is drawn once
/// and kept, on every quality level.
class Blur final : public ScreenEffect
{
    ENGINE_TYPE(Blur, ScreenEffect)

public:
    Softness softness;

    void AddTo(ScreenEffects& effects) const override;
};

} // namespace engine
