#pragma once

#include "engine/input/Key.h"
#include "engine/objects/Component.h"

#include <filesystem>
#include <string>
#include <vector>

/// Takes a picture of the game when a key is let go.
class ScreenshotTool : public engine::Component
{
    ENGINE_TYPE(ScreenshotTool, engine::Component)

public:
    std::string ScreenshotDir; // empty: beside the save
    engine::Key ShortcutKey = engine::Key::F;
    int SizeMultiplier = 1;
    std::vector<engine::Ref<engine::SceneObject>> ObjectsToHide; // they stay hidden

    void TakeScreenshot();
    /// Of the next picture; makes the folder.
    std::filesystem::path GenerateFilePath() const;
    static void ShowObjects(const std::vector<engine::Ref<engine::SceneObject>>& gameObjects, bool show);

protected:
    void OnUpdate() override;

private:
    engine::Routine Capture(std::filesystem::path file, int sizeMultiplier);
};
