#pragma once

namespace engine
{
class SceneObject;
class Sprite;
} // namespace engine

/// Unpacks pictures on other threads, before the frame that first shows them would have to. Only while there are frames
/// to be seen.
namespace PicturesAhead
{

/// Those of a screen that shows soon, but for its hidden parts.
void ReadShown(const engine::SceneObject& screen);
/// All below this object.
void ReadAll(const engine::SceneObject& root);
void Read(const engine::Sprite& picture);

} // namespace PicturesAhead
