/*
 * Gives the game one static entry to the picture. Settings, keywords, counters and canvases live
 * in the current PictureSettings, which is used without a test. Drawing goes through the current
 * PictureModule, which may be absent; each call then does nothing or returns an empty image, null
 * or false. What needs the player's screen also asks the module whether it has one.
 */
#include "engine/picture/Picture.h"

#include "engine/picture/CommandBuffer.h"
#include "engine/picture/Shader.h"
#include "engine/picture/drawing/CommandContext.h"
#include "engine/picture/drawing/PictureModule.h"

#include <algorithm>
#include <iterator>

namespace engine
{

SceneLook& Picture::Look()
{
    return PictureSettings::Current().look;
}

Grade& Picture::Grade()
{
    return PictureSettings::Current().grade;
}

Glare& Picture::Glare()
{
    return PictureSettings::Current().glare;
}

PictureQuality& Picture::Quality()
{
    return PictureSettings::Current().quality;
}

ShaderValues& Picture::GlobalValues()
{
    return PictureSettings::Current().globals;
}

void Picture::SetReflection(const Texture* cube)
{
    // Value and keyword change together, so shaders are told of a reflection only while there is a
    // cube.
    GlobalValues().Set("Reflection", cube);
    SetKeyword("REFLECTION", cube != nullptr);
}

void Picture::SetKeyword(std::string_view keyword, bool enabled)
{
    std::vector<std::string>& keywords = PictureSettings::Current().keywords;
    // Erasing first keeps the keyword from being listed twice when it is switched on again.
    std::erase(keywords, keyword);
    if (enabled)
        keywords.emplace_back(keyword);
}

void Picture::SetDrawing(bool drawing)
{
    PictureSettings::Current().drawing = drawing;
}

bool Picture::IsDrawing()
{
    return PictureModule::Current() && PictureSettings::Current().drawing;
}

const PictureCounters& Picture::Counters()
{
    return PictureSettings::Current().counters;
}

uint32_t Picture::FrameNumber()
{
    return PictureSettings::Current().frame;
}

Image Picture::Capture()
{
    const PictureModule* module = PictureModule::Current();
    return module && module->HasScreen() ? module->ScreenTexture().Read() : Image();
}

Image Picture::Capture(int x, int y, int width, int height)
{
    // Reads back the whole screen before cutting, so a small region costs no less than a full
    // capture.
    return Capture().Region(x, y, width, height);
}

void Picture::Blit(const Texture& from, RenderTexture& to, const Material* material, int pass)
{
    PictureModule* module = PictureModule::Current();
    if (!module)
        return;
    // DrawPicture is not told where to draw, so the target has to be bound before it.
    to.BindForDrawing();
    module->Painter().DrawPicture(from, material, pass);
}

void Picture::Execute(const CommandBuffer& buffer)
{
    PictureModule* module = PictureModule::Current();
    if (!module || !module->HasScreen())
        return;
    CommandContext context(module->Painter(), module->CameraTarget());
    // Bound before the buffer runs, so its commands start out on the camera's target.
    context.CameraTarget().BindForDrawing();
    buffer.Execute(context);
}

void Picture::Draw(Camera& camera)
{
    if (PictureModule* module = PictureModule::Current())
        module->Draw(camera);
}

RenderTexture* Picture::TakeTemporary(const RenderTexture::Settings& settings)
{
    PictureModule* module = PictureModule::Current();
    return module ? &module->Painter().Targets().Take(settings) : nullptr;
}

void Picture::ReturnTemporary(RenderTexture* target)
{
    PictureModule* module = PictureModule::Current();
    // Takes null as well, so the result of TakeTemporary can be handed back without a test.
    if (module && target)
        module->Painter().Targets().Return(*target);
}

bool Picture::WarmUp(const Shader& shader, std::span<const std::string> keywords, ShaderUse use)
{
    PictureModule* module = PictureModule::Current();
    if (!module)
        return false;
    // The views point into the caller's strings, which outlive this call. Over the finished
    // picture GRADED takes the place of the quality's keywords; otherwise those are added, such as
    // SOFT_SHADOWS with the default settings.
    std::vector<std::string_view> all(keywords.begin(), keywords.end());
    if (use == ShaderUse::OverPicture)
        all.push_back("GRADED");
    else
        std::ranges::copy(Quality().Keywords(), std::back_inserter(all));
    return module->WarmUp(shader, shader.KeywordBits(all), use);
}

void Picture::Add(const RenderCanvas& canvas)
{
    // Only the address is kept, so a canvas must be removed before it is destroyed.
    PictureSettings::Current().canvases.push_back(&canvas);
}

void Picture::Remove(const RenderCanvas& canvas)
{
    std::erase(PictureSettings::Current().canvases, &canvas);
}

} // namespace engine
