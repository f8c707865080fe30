#pragma once

#include "engine/picture/CommandBuffer.h"

#include <deque>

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
            m_buffers.emplace_back();
            m_handOuts = 0;
        }
        ++m_handOuts;
        return m_buffers.back();
    }
    const std::deque<engine::CommandBuffer>& Buffers() const { return m_buffers; }

private:
    std::deque<engine::CommandBuffer> m_buffers; // a deque, since others hold on to them
    int m_handOuts = 0;                          // of the last one
};
