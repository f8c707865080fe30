#pragma once

#include "engine/picture/Image.h"

#include <memory>

namespace engine
{
class Camera;
class PictureModule;
class SceneObject;
} // namespace engine

namespace pack
{

class PictureSetup;

/// Draws pictures with the game's renderer, which needs neither a display nor a GPU. For the main thread of an engine
/// that draws nothing itself.
class Studio
{
public:
    Studio();
    ~Studio();

    /// Of a template as TemplateOfPicture makes it. What cannot be drawn is a FormatError.
    engine::Image Draw(const engine::SceneObject& picture);

private:
    engine::Image DrawScene(engine::Camera& camera, const PictureSetup& setup);
    engine::Image DrawOnNothing(engine::Camera& camera);

    std::unique_ptr<engine::PictureModule> m_renderer; // from the first picture on: most builds draw none
};

} // namespace pack
