#include "core/capture/Screenshot.h"

#include "base/Format.h"
#include "engine/device/Screen.h"
#include "engine/log/Log.h"
#include "engine/picture/Picture.h"

namespace Brenzo::Core
{

namespace
{

engine::Rect InPixels(const engine::Rect& area)
{
    const auto width = static_cast<float>(engine::Screen::Width());
    const auto height = static_cast<float>(engine::Screen::Height());
    return {area.x * width, area.y * height, area.width * width, area.height * height};
}

engine::Rect Constrain(const engine::Rect& area, float ratio)
{
    const float areaRatio = area.width / area.height;
    if (ratio > areaRatio)
    {
        const float height = area.width / ratio;
        engine::Log::Plain(
            base::Format("Constrain ratio from {0} to {1} : height {2} to {3}", areaRatio, ratio, area.height, height));
        return {area.x, area.y + (area.height - height) * 0.5f, area.width, height};
    }
    if (ratio > 0.0f && ratio < areaRatio)
    {
        const float width = ratio * area.height;
        engine::Log::Plain(
            base::Format("Constrain ratio from {0} to {1} : width {2} to {3}", areaRatio, ratio, area.width, width));
        return {area.x + (area.width - width) * 0.5f, area.y, width, area.height};
    }
    return area;
}

} // namespace

void Screenshot::GetScreenShot(const engine::Rect& screenshotAreaZeroToOne, float constrainAspectRatio,
                               Callback callback)
{
    StartRoutine(DoScreenShot(screenshotAreaZeroToOne, constrainAspectRatio, std::move(callback)));
}

engine::Routine Screenshot::DoScreenShot(engine::Rect area, float ratio, Callback callback)
{
    co_await engine::EndOfFrame();
    const engine::Rect pixels = Constrain(InPixels(area), ratio);
    engine::Log::Plain(
        base::Format("DoScreenShot captures pixels... x: {0} to {1}, y: {2} to {3}\n -> Texture size is {4} by {5}",
                     pixels.x, pixels.MaxX(), pixels.y, pixels.MaxY(), pixels.width, pixels.height));
    engine::Image image = engine::Picture::Capture(static_cast<int>(pixels.x), static_cast<int>(pixels.y),
                                                   static_cast<int>(pixels.width), static_cast<int>(pixels.height));
    if (callback)
        callback(std::move(image));
}

} // namespace Brenzo::Core
