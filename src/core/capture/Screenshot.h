#pragma once

#include "core/components/Singleton.h"
#include "engine/maths/Geometry.h"

#include <functional>

namespace engine
{
struct Image;
} // namespace engine

namespace Brenzo::Core
{

/// Takes pictures of what the player sees.
class Screenshot : public Singleton<Screenshot>
{
    ENGINE_TYPE_PLAIN(Screenshot, engine::Component)

public:
    using Callback = std::function<void(engine::Image image)>;

    /// The image comes once this frame is drawn. The area is in fractions of the screen, from the bottom left; with a
    /// ratio of width to height above 0, what is too much on two sides is cut off evenly.
    void GetScreenShot(const engine::Rect& screenshotAreaZeroToOne, float constrainAspectRatio, Callback callback);

private:
    engine::Routine DoScreenShot(engine::Rect area, float ratio, Callback callback);
};

} // namespace Brenzo::Core
