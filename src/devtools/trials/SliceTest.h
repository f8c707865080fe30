#pragma once

#include "engine/objects/Component.h"

#include <cstdint>

namespace engine
{
class Mesh;
}
class SlicerComponent;
class ZombieBehaviour;

/// Looks along a blade for something to cut. It cuts nothing: a hit lets the zombie walk from the start.
class SliceTest : public engine::Component
{
    ENGINE_TYPE(SliceTest, engine::Component)

public:
    void Slice();
    void Reset();

private:
    engine::Ref<SlicerComponent> m_blade;
    uint32_t m_sliceLayer = 0;
    engine::Ref<ZombieBehaviour> Zombie;
    engine::Ref<engine::Mesh> m_cachedMesh; // to give back to the zombie; nothing keeps one
};
