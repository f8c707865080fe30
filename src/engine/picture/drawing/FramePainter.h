#pragma once

#include "engine/picture/PictureQuality.h"
#include "engine/picture/RenderTexture.h"
#include "engine/picture/ShaderValues.h"
#include "engine/picture/drawing/Atmosphere.h"
#include "engine/picture/drawing/CanvasPainter.h"
#include "engine/picture/drawing/DrawList.h"
#include "engine/picture/drawing/FrameValues.h"
#include "engine/picture/drawing/PictureFinish.h"
#include "engine/picture/drawing/SpritePainter.h"
#include "engine/picture/drawing/SunShadow.h"
#include "engine/picture/effects/ScreenEffects.h"

#include <functional>

namespace engine
{

/// Draws what cameras see. Between BeginFrame and EndFrame each view is drawn into a target, the first one first.
class FramePainter
{
public:
    FramePainter();

    PictureQuality quality;
    Grade grade;
    ScreenEffects effects;

    /// Values and keywords that all shaders see.
    ShaderValues& Globals() { return m_globals; }
    std::vector<std::string>& Keywords() { return m_keywords; }
    const PictureCounters& Counters() const { return m_counters; }
    TemporaryTargets& Targets() { return m_targets; }

    void BeginFrame(const RenderWorld& world);
    /// Into linear light when the target holds it, else graded at once. `first` may draw into the cleared target.
    void Draw(const RenderWorld& world, const RenderView& view, const RenderTexture& target,
              const std::function<void()>& first = {});
    /// Turns linear light into the picture on the screen.
    void Finish(const RenderTexture& light, const RenderTexture& screen);
    /// Canvases over the finished picture, from one of their indices on.
    void Draw(const RenderCanvas& canvas, const Matrix4& placementToClip, const RenderTexture& target,
              uint32_t firstIndex = 0);
    std::optional<uint32_t> FirstSeen(const RenderCanvas& canvas, const Matrix4& placementToClip)
    {
        return m_canvases.FirstSeen(canvas, placementToClip);
    }

    void Clear(const RenderTexture& target, const Colour& colour);
    void ClearBound(bool colour, bool depth, const Colour& value);
    /// Somebody else used OpenGL.
    void ForgetState() { m_state.Forget(); }

    /// One part of an item, as the last view sees it, into what is bound.
    void DrawPart(const RenderItem& item, size_t part, const Material& material, int pass);
    /// Makes all passes of a shader ready for drawing meshes into a target like this one. Unless it keeps them, they
    /// are only compiled for the driver's cache. False when the present quality never draws them.
    bool WarmUp(const Shader& shader, uint32_t keywords, const RenderTexture& target, bool keeps);
    /// `from` over the whole of what is bound, through a pass of the material or as it is.
    void DrawPicture(const Texture& from, const Material* material, int pass);
    void EndFrame();
    /// The next frame takes over nothing of where the last one had its shadows.
    void ForgetShadows() { m_shadow = {}; }

private:
    struct Lamps
    {
        const RenderLight* sun = nullptr;
        std::vector<const RenderLight*> others; // as shaders count them; the torch comes first
    };
    static Lamps ChooseLamps(const RenderWorld& world, const RenderView& view);
    void DrawCasters(const RenderWorld& world, const RenderTexture& map, DrawList::Casters casters);
    int HeightOfShadows(int width) const;
    void DrawShadows(const RenderWorld& world, const RenderView& view, const RenderLight& sun);
    /// Where things had moved before them.
    void CopyStillShadows();
    void LetGoOfTargets();
    /// Whether what grows is moving: only then shaders go to the trouble.
    bool IsWindy() const;
    void UploadFrame(const RenderWorld& world, const RenderView& view, const Lamps& lamps, const RenderTexture& target);
    void UploadFrame();
    void ChooseKeywords(const RenderWorld& world, const RenderView& view, const Lamps& lamps, bool shadows,
                        bool graded);
    void Bind(const RenderView& view, const RenderTexture& target, bool shadows) const;
    void DrawThings(const RenderWorld& world, const RenderView& view, const Lamps& lamps);
    /// What the view's list holds, with all that has no place in it.
    void DrawGathered(const RenderWorld& world, const RenderView& view);
    void DrawSky(const RenderWorld& world);
    void DrawSprites(const RenderWorld& world, const RenderView& view);
    void Clear(const RenderView& view, const RenderTexture& target);

    PictureCounters m_counters;
    PassStateSwitch m_state;
    GpuMeshes m_meshes;
    BonePalettes m_bones;
    ShaderValues m_globals;
    std::vector<std::string> m_keywords;
    std::vector<std::string_view> m_viewKeywords; // those, and what follows from the last view
    TemporaryTargets m_targets;
    SunShadow m_shadow;
    const RenderTexture* m_shownShadow = nullptr;
    bool m_shadowDrawn = false; // in this frame
    Vector3 m_shadowEye;
    uint32_t m_shadowLayers = ~0u; // what the first camera does not see casts none: hands have no body
    uint64_t m_stillCasters = 0;   // stands for the things in the map of what stands still
    ScreenPass m_screenPass;
    PictureFinish m_finish;
    CanvasPainter m_canvases;
    SpritePainter m_sprites;
    Atmosphere m_atmosphere;
    DrawList m_shadowList;
    DrawList m_viewList;
    FrameValues m_frame;
    GlBuffer m_frameBuffer;
    GlBuffer m_singleInstance;
};

} // namespace engine
