#pragma once

#include "engine/picture/CommandBuffer.h"

#include <memory>
#include <vector>

/// The command buffers of one warm-up frame. Each takes few draws, so that none keeps the graphics driver for long.
class CappedCommandBufferList
{
public:
    static constexpr int DrawsPerBuffer = 9;

    /// To be asked for before each object that is drawn.
    engine::CommandBuffer& GetNextRenderCommandBuffer()
    {
        if (m_buffers.empty() || m_handOuts == DrawsPerBuffer)
        {
            m_buffers.push_back(std::make_shared<engine::CommandBuffer>());
            m_handOuts = 0;
        }
        ++m_handOuts;
        return *m_buffers.back();
    }
    const std::vector<std::shared_ptr<engine::CommandBuffer>>& Buffers() const { return m_buffers; }
    void Clear() { m_buffers.clear(); }

private:
    std::vector<std::shared_ptr<engine::CommandBuffer>> m_buffers; // cameras hold on to them
    int m_handOuts = 0;                                            // of the last one
};
