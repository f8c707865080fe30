#pragma once

#include "base/Enum.h"
#include "engine/data/DataNode.h"
#include "engine/maths/Colour.h"
#include "engine/objects/Component.h"

#include <optional>
#include <string>

class LevelLightingDefinition;

namespace engine
{
class AnimationClip;
}

namespace pack
{

enum class PictureStyle
{
    Scene,      // as the player sees the world: with sky, fog, shadows and glare
    CutOut,     // the models alone, on nothing
    Silhouette, // their shape, in one colour
    Lines,      // their edges, in one colour
};
ENUM_NAMES(PictureStyle, Scene, CutOut, Silhouette, Lines)

struct PictureCamera
{
    ENGINE_RECORD(PictureCamera)

    std::optional<engine::Vector3> position; // none: as close as it can get without cutting off what it is on
    engine::Quaternion rotation;
    float fieldOfView = 40.0f;   // degrees, from bottom to top
    float parallelHeight = 0.0f; // metres from bottom to top, of a view without perspective; 0: with
    std::string on;              // an object or node; empty: everything
    float margin = 0.04f;        // share of the picture that stays free on each side of that
};

/// All that a ".picture.json" says besides what it shows.
class PictureSetup final : public engine::Component
{
    ENGINE_TYPE(PictureSetup, engine::Component)

public:
    engine::Vector2 size; // units of the interface
    PictureStyle style = PictureStyle::Scene;
    engine::Ref<LevelLightingDefinition> light;
    PictureCamera camera;
    engine::Colour colour = engine::Colour::White(); // of silhouettes and lines
    std::optional<engine::Colour> edge;              // a fine line around a cut-out
    bool blurred = false;                            // of scenes
};

/// Holds its object at one moment of a clip.
class PicturePose final : public engine::Component
{
    ENGINE_TYPE(PicturePose, engine::Component)

public:
    void Strike();

private:
    engine::Ref<engine::AnimationClip> m_clip;
    float m_at = 0.0f; // seconds
};

void RegisterPictureTypes();

/// An object with only those components that can be seen. So none of the game's code runs for a picture, and nothing
/// else that changes about the object has it drawn again.
engine::DataNode VisiblePartOf(engine::DataNode object);

/// A picture as a template for the game's own loader, with a PictureSetup on its root.
engine::DataNode TemplateOfPicture(const engine::DataNode& picture);

} // namespace pack
