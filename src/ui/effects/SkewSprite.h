#pragma once

#include "engine/controls/Images.h"

/// A picture that leans. It is always whole: neither sliced nor filled.
class SkewSprite : public engine::SpriteImage
{
    ENGINE_TYPE(SkewSprite, engine::SpriteImage)

protected:
    void Build(engine::ControlMesh& mesh) override;

private:
    float skewX = 0.0f; // units that the top moves right, and the bottom left
    float skewY = 0.0f; // units that the right side moves up, and the left down
};
