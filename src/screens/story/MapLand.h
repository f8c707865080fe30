#pragma once

#include "engine/controls/Graphic.h"

namespace engine
{
class Sprite;
}

/// The picture of a chapter's land. At the left it fades in over that of the chapter before, whose light is another.
class MapLand final : public engine::Graphic
{
    ENGINE_TYPE(MapLand, engine::Graphic)

public:
    /// Has another thread unpack the picture, which is too large to do that in the frame that first shows it.
    void ReadAhead() const;

protected:
    void Build(engine::ControlMesh& mesh) override;

private:
    engine::Ref<const engine::Sprite> m_picture;
    float m_overlap = 0.0f; // share of its width
};
