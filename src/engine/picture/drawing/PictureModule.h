#pragma once

#include "engine/Engine.h"
#include "engine/picture/GraphicsContext.h"
#include "engine/picture/Picture.h"
#include "engine/picture/drawing/FramePainter.h"

#include <memory>
#include <vector>

namespace engine
{

class Camera;
enum class CameraMoment;

/// Draws the scene at the end of each frame: all cameras in their order, and the interface over them.
class PictureModule final : public EngineModule
{
public:
    explicit PictureModule(const EngineSettings& settings);
    ~PictureModule() override;

    /// None when nothing is drawn.
    static PictureModule* Current();

    void ReadInput() override { FollowWindow(); }
    void Render() override;

    /// Whether a processor paints each pixel, whatever the device says of itself.
    bool DrawsInSoftware() const;

    /// One camera now, into its target texture.
    void Draw(Camera& camera);

    bool WarmUp(const Shader& shader, uint32_t keywords, ShaderUse use);

    FramePainter& Painter() { return *m_painter; }
    /// From the first frame on.
    bool HasScreen() const { return m_screen != nullptr; }
    const RenderTexture& ScreenTexture() const { return *m_screen; }
    /// What the camera that draws now, or drew last, drew into.
    const RenderTexture& CameraTarget() const;

private:
    void FollowWindow();
    void TakeSettings();
    void MakeTargets();
    void CollectWorld();
    static ScreenEffects CollectEffects();
    /// All that lies below the interface.
    void DrawScene(const std::vector<Camera*>& cameras);
    void TakeStill();
    void DrawCamera(Camera& camera, RenderTexture& target);
    void CarryOut(const Camera& camera, CameraMoment moment);
    void PassImage(Camera& camera, RenderTexture& target);
    /// What fills the whole screen, so that nothing drawn before it can be seen.
    struct Foreground
    {
        const Camera* camera = nullptr; // none: nothing does
        const RenderCanvas* canvas = nullptr;
        uint32_t firstIndex = 0;
    };
    Foreground FindForeground(const std::vector<Camera*>& cameras) const;
    void DrawCanvases(const Camera* camera, const RenderTexture& target, const Foreground* foreground = nullptr);
    void Show();

    std::unique_ptr<GraphicsContext> m_context;
    std::unique_ptr<FramePainter> m_painter;
    std::unique_ptr<RenderTexture> m_screen;
    std::unique_ptr<RenderTexture> m_light; // what cameras draw into before it is finished
    std::unique_ptr<RenderTexture> m_still; // shown in place of a blurred scene while time stands still
    Ref<const RenderTexture> m_cameraTarget;
    RenderWorld m_world;
};

/// What the game set about the picture, whether it is drawn or not.
struct PictureSettings
{
    SceneLook look;
    Grade grade;
    Glare glare;
    PictureQuality quality;
    ShaderValues globals;
    std::vector<std::string> keywords;
    std::vector<const RenderCanvas*> canvases;
    PictureCounters counters;
    uint32_t frame = 1;
    bool drawing = true;

    static PictureSettings& Current();
};

} // namespace engine
