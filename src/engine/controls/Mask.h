#pragma once

#include "engine/controls/RectTransform.h"

#include <optional>

namespace engine
{

class Texture;

/// Shows what lies below it only inside its rectangle, and only as far as its texture is opaque.
class Mask final : public Component, public RectListener
{
    ENGINE_TYPE(Mask, Component)

public:
    void RectResized() override;

    struct Reach
    {
        std::optional<Rect> clip; // canvas units
        Ref<const Texture> texture;
        Rect textureArea;
    };
    /// What the masks above an object leave of the canvas.
    static Reach Above(const SceneObject& object, const Matrix4& worldToCanvas);

protected:
    void OnEnable() override { RectResized(); }
    void OnDisable() override { RectResized(); }

private:
    Ref<const Texture> m_texture;
};

} // namespace engine
