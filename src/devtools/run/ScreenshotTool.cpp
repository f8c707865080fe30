/*
 * Saves the game's picture as a PNG, on a key or on request. TakeScreenshot hides the chosen
 * objects, settles the file path and starts Capture, a routine that waits for the frame to be
 * drawn. For a larger picture the routine raises the screen resolution for a short time and then
 * puts it back.
 */
#include "devtools/run/ScreenshotTool.h"

#include "core/text/StringUtils.h"
#include "engine/assets/Folders.h"
#include "engine/device/Screen.h"
#include "engine/input/Input.h"
#include "engine/log/Log.h"
#include "engine/picture/Picture.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "utils/collections/ListUtils.h"

using engine::Screen;

void ScreenshotTool::Describe(engine::TypeBuilder<ScreenshotTool>& type)
{
    type.Field("ScreenshotDir", &ScreenshotTool::ScreenshotDir)
        .Field("SizeMultiplier", &ScreenshotTool::SizeMultiplier)
        .Field("ObjectsToHide", &ScreenshotTool::ObjectsToHide)
        .Method("TakeScreenshot", &ScreenshotTool::TakeScreenshot);
}

void ScreenshotTool::OnUpdate()
{
    if (engine::Input::Up(ShortcutKey))
        TakeScreenshot();
}

void ScreenshotTool::TakeScreenshot()
{
    // Hidden before the routine starts, so the captured frame is drawn without them.
    ShowObjects(ObjectsToHide, false);
    // The path is made now, so the time in its name is that of the request and not of the writing.
    StartRoutine(Capture(GenerateFilePath(), SizeMultiplier));
}

std::filesystem::path ScreenshotTool::GenerateFilePath() const
{
    const std::filesystem::path folder =
        ScreenshotDir.empty() ? engine::DataFolder() / "Screenshots" : std::filesystem::path(ScreenshotDir);
    std::error_code unwritable; // writing the picture tells of it
    std::filesystem::create_directories(folder, unwritable);
    return folder / StringUtils::Format("screenshot_{0:yyyyMMdd_HHmmssffff}.png", engine::Time::Now());
}

void ScreenshotTool::ShowObjects(const std::vector<engine::Ref<engine::SceneObject>>& gameObjects, bool show)
{
    ListUtils::SetActive(gameObjects, show);
}

// Both parameters are taken by value, since the routine outlives the call and the path passed in
// is a temporary.
engine::Routine ScreenshotTool::Capture(std::filesystem::path file, int sizeMultiplier)
{
    const int width = Screen::Width();
    const int height = Screen::Height();
    if (sizeMultiplier > 1)
    {
        // With a multiplier of 2, a 1920 by 1080 screen becomes 3840 by 2160. The wait lets a
        // frame pass before the capture.
        Screen::SetResolution(width * sizeMultiplier, height * sizeMultiplier);
        co_await engine::NextFrame();
    }
    co_await engine::EndOfFrame();
    const engine::Image picture = engine::Picture::Capture();
    // Restored before the check for an empty picture, so the early return cannot leave the screen
    // enlarged.
    if (sizeMultiplier > 1)
        Screen::SetResolution(width, height);
    if (picture.Empty())
        co_return; // without a display nothing is drawn
    const std::vector<uint8_t> png = picture.ToPng(engine::Image::Channels::Colour);
    if (engine::WriteWholeFile(file, std::as_bytes(std::span(png))))
        engine::Log::Plain("Screenshot saved at " + file.string());
    else
        engine::Log::Error("The screenshot cannot be written: " + file.string());
}
