#pragma once

#include "engine/picture/drawing/GpuMesh.h"
#include "engine/picture/drawing/RenderWorld.h"

#include <array>
#include <span>
#include <unordered_map>

namespace engine
{

/// More lamps may reach a thing than can light it, and others take their turn as the eye moves on. This lets them do so
/// gradually, or the light on a whole street would jump. A shot or an explosion still flashes at once.
class LampTurns
{
public:
    /// For each view of a frame.
    void Begin(const RenderWorld& world);
    /// `instance` has the lamps that it should have, by their numbers in the frame's list.
    void Soften(const RenderItem& item, std::span<const RenderLight* const> lamps, MeshInstance& instance);

private:
    static constexpr size_t MostLamps = std::tuple_size_v<decltype(MeshInstance::lamps)>;
    struct Turn
    {
        const RenderLight* lamp = nullptr;
        float share = 0.0f; // of its light
    };
    using Turns = std::array<Turn, MostLamps>;
    using Lamps = std::array<const RenderLight*, MostLamps>;

    uint32_t FramesLit(const RenderLight& lamp) const;
    void Advance(Turns& turns, Lamps wanted, std::span<const RenderLight* const> lamps) const;

    uint32_t m_frame = 0;
    std::unordered_map<const RenderLight*, uint32_t> m_framesLit; // only those that were drawn
    std::unordered_map<const RenderItem*, Turns> m_turns;
    std::unordered_map<const RenderItem*, Turns> m_lastTurns; // of the frame before
};

} // namespace engine
