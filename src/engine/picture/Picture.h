#pragma once

#include "engine/picture/Grade.h"
#include "engine/picture/Image.h"
#include "engine/picture/PictureQuality.h"
#include "engine/picture/RenderTexture.h"
#include "engine/picture/SceneLook.h"
#include "engine/picture/ShaderValues.h"

#include <span>
#include <string>
#include <string_view>

namespace engine
{

class Camera;
class CommandBuffer;
class Material;
class Shader;
struct PictureCounters;
struct RenderCanvas;

/// What is warmed up for.
enum class ShaderUse
{
    Common,
    /// It may never show. A software driver spends a megabyte and a half on each shader, so there it is only compiled,
    /// and let go of: the driver's own cache brings it back within a few milliseconds.
    Rare,
    /// The same for cameras that draw over the finished picture, as models in menus are: no quality's own keywords.
    OverPicture,
};

/// The picture as a whole: how it looks, how fine it is, what it costs, and what drawing the game asks for directly.
/// All of it can be called when nothing is drawn; then nothing is drawn.
class Picture
{
public:
    static SceneLook& Look();
    static engine::Grade& Grade();
    static engine::Glare& Glare();
    static PictureQuality& Quality();

    /// Values that every shader sees.
    static ShaderValues& GlobalValues();
    /// What shining things mirror, as a cube: see Texture::PrepareCube. None: the sky and the fog.
    static void SetReflection(const Texture* cube);
    /// Switches a keyword for every shader that knows it.
    static void SetKeyword(std::string_view keyword, bool enabled);

    /// While this is off frames pass undrawn, and everything counts as seen as it last was.
    static void SetDrawing(bool drawing);
    /// Not without a display either.
    static bool IsDrawing();
    /// Of the last frame.
    static const PictureCounters& Counters();
    static uint32_t FrameNumber();
    /// What the player sees, in the screen's pixels from the bottom left. Empty when nothing is drawn.
    static Image Capture();
    static Image Capture(int x, int y, int width, int height);

    /// Draws `from` over the whole of `to`, through a pass of the material or as it is.
    static void Blit(const Texture& from, RenderTexture& to, const Material* material = nullptr, int pass = 0);
    static void Execute(const CommandBuffer& buffer);
    static void Draw(Camera& camera);
    /// None when nothing is drawn. To be returned within the frame or soon after.
    static RenderTexture* TakeTemporary(const RenderTexture::Settings& settings);
    static void ReturnTemporary(RenderTexture* target);

    /// Compiles a shader with these keywords, and those of the present quality, now and not when something first shows.
    /// False when nothing is ever drawn with it, as with what sways where no wind blows.
    static bool WarmUp(const Shader& shader, std::span<const std::string> keywords, ShaderUse use = ShaderUse::Common);

    // Canvases put themselves in, and take themselves out.
    static void Add(const RenderCanvas& canvas);
    static void Remove(const RenderCanvas& canvas);
};

} // namespace engine
