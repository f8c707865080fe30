/*
 * Fits terrain detail, view distance and time steps to the device and the level. OnCreate hooks
 * two handlers to the WorldManager on the same object: one adjusts the terrains of a ground tile
 * when it is created, the other sets picture, camera and time values when a level has loaded.
 */
#include "graphics/quality/WorldDeviceQuality.h"

#include "engine/log/Log.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/Picture.h"
#include "engine/picture/TerrainRenderer.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "game/world/GroundTile.h"
#include "graphics/quality/DeviceQualityManager.h"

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
    auto* world = GetComponent<WorldManager>();
    if (!world)
    {
        engine::Log::Error("World Manager can't be found");
        return;
    }
    world->OnGroundTileCreated.Add(this, &WorldDeviceQuality::OnGroundTileCreated);
    world->OnLevelLoaded.Add(this, &WorldDeviceQuality::OnLevelLoaded);
}

/// An error of so many pixels shows sooner the nearer it is.
void WorldDeviceQuality::OnGroundTileCreated(GroundTile& tile)
{
    constexpr float FinestPixelError = 5.0f;
    const auto& device = GameContext::Instance()->DeviceQualityManager;
    if (!device)
        return;
    const DeviceQuality& quality = device->DeviceQuality();
    const float error = std::max(quality.TerrainHeightMapPixelError, FinestPixelError);
    for (auto* terrain : tile.GetObject()->GetComponentsInChildren<engine::TerrainRenderer>(engine::Inactive::Include))
    {
        // An allowed error of 10 pixels halves the value (5 / 10), while errors below 5 count as 5
        // and leave it alone. The factor works on the present value, so a second pass over the
        // same terrain would shrink it again.
        terrain->SetCoarserFrom(terrain->CoarserFrom() * FinestPixelError / error);
        terrain->SetFinestLevel(quality.TerrainHeightMapMaximumLOD);
    }
}

void WorldDeviceQuality::OnLevelLoaded(const LevelDefinition& level)
{
    const auto& device = GameContext::Instance()->DeviceQualityManager;
    const float usualBias = device ? device->DeviceQuality().QualitySettingLODBias() : 1.0f;
    // The sum is held between 0.2 and 2: a bias of 1.5 with an offset of 1 gives 2, not 2.5.
    engine::Picture::Quality().lodBias = std::clamp(usualBias + level.m_lodBiasOffset, 0.2f, 2.0f);
    // A far plane of 0 means that the level has no wish, and the camera keeps its own.
    if (engine::Camera* camera = engine::Camera::Main(); camera && level.m_farClipPlane != 0.0f)
        camera->SetFarPlane(level.m_farClipPlane);
    Time::SetPhysicsStep(level.m_fixedTimestep > 0.0f ? level.m_fixedTimestep : UsualPhysicsStep);
    const float longest = level.m_maximumAllowedTimestep;
    // One value of the level rules both this limit and that for particles; only without it do the
    // two differ, at 0.3333333 and 0.06 seconds.
    Time::SetLongestFrame(longest > 0.0f ? longest : UsualLongestFrame);
    Time::SetLongestParticleStep(longest > 0.0f ? longest : UsualLongestParticleStep);
}
