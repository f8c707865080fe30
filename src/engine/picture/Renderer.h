#pragma once

#include "engine/picture/DrawList.h"
#include "engine/picture/FrameValues.h"
#include "engine/picture/PictureFinish.h"
#include "engine/picture/PictureQuality.h"
#include "engine/picture/RenderTexture.h"
#include "engine/picture/ShaderValues.h"
#include "engine/picture/SunShadow.h"

namespace engine
{

/// Draws what cameras see. Between BeginFrame and EndFrame each view is drawn into a target, the first one first.
class Renderer
{
public:
    Renderer();

    PictureQuality quality;
    Grade grade;
    Glare glare;

    /// Values and keywords that all shaders see.
    ShaderValues& Globals() { return m_globals; }
    const PictureCounters& Counters() const { return m_counters; }
    TemporaryTargets& Targets() { return m_targets; }

    void BeginFrame(const RenderWorld& world);
    /// Into linear light when the target holds it, else graded at once.
    void Draw(const RenderWorld& world, const RenderView& view, const RenderTexture& target);
    /// Turns linear light into the picture on the screen.
    void Finish(const RenderTexture& light, const RenderTexture& screen);
    void EndFrame();

private:
    struct Lamps
    {
        const RenderLight* sun = nullptr;
        std::vector<const RenderLight*> others; // as shaders count them; the torch comes first
    };
    static Lamps ChooseLamps(const RenderWorld& world, const RenderView& view);
    void DrawShadows(const RenderWorld& world, const RenderView& view, const RenderLight& sun);
    void UploadFrame(const RenderWorld& world, const RenderView& view, const Lamps& lamps, const RenderTexture& target);
    void UploadFrame();
    void Clear(const RenderView& view, const RenderTexture& target);

    PictureCounters m_counters;
    PassStateSwitch m_state;
    GpuMeshes m_meshes;
    BonePalettes m_bones;
    ShaderValues m_globals;
    TemporaryTargets m_targets;
    SunShadow m_shadow;
    ScreenPass m_screenPass;
    PictureFinish m_finish;
    DrawList m_shadowList;
    DrawList m_viewList;
    FrameValues m_frame;
    GlBuffer m_frameBuffer;
};

} // namespace engine
