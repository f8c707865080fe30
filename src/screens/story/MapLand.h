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

protected:
    void Build(engine::ControlMesh& mesh) override;

private:
    engine::Ref<const engine::Sprite> m_picture;
    float m_overlap = 0.0f; // share of its width
};
