/*
 * Sets detail, far plane and time steps anew whenever a level is loaded. OnCreate hooks
 * OnLevelLoaded to the WorldManager on the same object; without one nothing is set.
 */
#include "graphics/WorldDeviceQuality.h"

#include "engine/picture/Camera.h"
#include "engine/picture/Picture.h"
#include "engine/time/Time.h"
#include "game/WorldManager.h"

#include <algorithm>

using engine::Time;

namespace
{

// Seconds, on levels that have no wish of their own
constexpr float UsualPhysicsStep = 0.06f;
constexpr float UsualLongestFrame = 0.3333333f;
constexpr float UsualLongestParticleStep = 0.06f;

} // namespace

void WorldDeviceQuality::OnCreate()
{
    if (auto* world = GetComponent<WorldManager>())
        world->OnLevelLoaded.Add(this, &WorldDeviceQuality::OnLevelLoaded);
}

void WorldDeviceQuality::OnLevelLoaded(const LevelDefinition& level)
{
    // Starts from the selected quality's own bias and not from the one in use, so the offsets of
    // successive levels do not add up. A bias of 1.5 with an offset of 1 gives 2.5, which is held
    // to 2.
    const float usualBias = engine::QualityLevels::Settings(engine::QualityLevels::Selected()).lodBias;
    engine::Picture::Quality().lodBias = std::clamp(usualBias + level.m_lodBiasOffset, 0.2f, 2.0f);
    if (engine::Camera* camera = engine::Camera::Main(); camera && level.m_farClipPlane != 0.0f)
        camera->SetFarPlane(level.m_farClipPlane);
    Time::SetPhysicsStep(level.m_fixedTimestep > 0.0f ? level.m_fixedTimestep : UsualPhysicsStep);
    // One value of the level sets both limits; just the fallbacks differ.
    const float longest = level.m_maximumAllowedTimestep;
    Time::SetLongestFrame(longest > 0.0f ? longest : UsualLongestFrame);
    Time::SetLongestParticleStep(longest > 0.0f ? longest : UsualLongestParticleStep);
}
