#pragma once

#include "engine/picture/RenderTexture.h"

#include <map>
#include <string>

namespace engine
{

class FramePainter;

/// Where the commands of one buffer meet while it is carried out.
class CommandContext
{
public:
    CommandContext(FramePainter& painter, const RenderTexture& cameraTarget)
        : m_painter(painter), m_cameraTarget(cameraTarget)
    {}
    ~CommandContext();

    FramePainter& Painter() const { return m_painter; }
    const RenderTexture& CameraTarget() const { return m_cameraTarget; }

    RenderTexture& Take(const std::string& name, const RenderTexture::Settings& settings);
    void Return(const std::string& name);
    /// Throws base::KeyNotFoundError for one that was not taken.
    RenderTexture& Temporary(const std::string& name) const;

private:
    FramePainter& m_painter;
    const RenderTexture& m_cameraTarget;
    std::map<std::string, RenderTexture*> m_temporaries;
};

} // namespace engine
