/*
 * Looks on every tenth physics step for ground below an active player and, if none is in reach,
 * sets them on the ground that a ray from high above finds. The first rescue also sends an
 * analytics event and logs it. The config switch is read once, in OnStart, and while it is off the
 * steps do nothing.
 */
#include "player/running/GroundFallHelper.h"

#include "base/Format.h"
#include "base/Parse.h"
#include "engine/log/Log.h"
#include "engine/objects/SceneObject.h"
#include "engine/objects/TagIndex.h"
#include "engine/physics/Terrain.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/RunState.h"
#include "online/RemoteSwitches.h"
#include "player/running/GroundFallCounteractor.h"
#include "player/running/PlayerMovement.h"
#include "telemetry/Analytics.h"
#include "telemetry/TrackingHelper.h"

using engine::Vector3;

namespace
{

constexpr int StepsBetweenLooks = 10;
// Serves both as the start of the rescue ray and as its reach, so that ray ends at the player's
// own height and finds just the ground above them.
constexpr float RescueHeight = 1000.0f; // metres

// Two decimals each, joined by underscores: 1, 2.5 and 3 become 1.00_2.50_3.00.
std::string PlaceText(const Vector3& place)
{
    return base::Format("{0:0.00}_{1:0.00}_{2:0.00}", place.x, place.y, place.z);
}

} // namespace

void GroundFallHelper::Describe(engine::TypeBuilder<GroundFallHelper>& type)
{
    type.Field("m_fallCheckDistance", &GroundFallHelper::m_fallCheckDistance)
        .Method("DebugTest", &GroundFallHelper::DebugTest);
}

void GroundFallHelper::OnStart()
{
    // The ray takes a mask with one bit for each layer: index 8 would give 256.
    m_layerMask = 1u << static_cast<uint32_t>(engine::Layers::IndexOf("Ground"));
    m_playerMovement = GetComponent<PlayerMovement>();
    m_isEnabled = false;
    if (const auto value = Utils::GetConfigValue(GroundFallCounteractor::ConfigKey))
        base::TryParse(*value, m_isEnabled);
}

void GroundFallHelper::OnPhysicsStep()
{
    // Starting from 0, the first enabled step looks at once. After that 10 counts down to 0, which
    // skips nine steps and looks on the tenth.
    if (!m_isEnabled || --m_frameSleep > 0)
        return;
    m_frameSleep = StepsBetweenLooks;
    // Starting one metre up still hits ground that is level with the feet. It also takes one metre
    // off the reach: 20 looks 19 metres below the player.
    if (FindGround(1.0f, m_fallCheckDistance) || !Utils::IsPlayerActive())
        return;
    const auto ground = FindGround(RescueHeight, RescueHeight);
    // With no ground above either, the player stays where they are until the next look.
    if (!ground)
        return;
    // Exchange gives back the old value, so just the first rescue reports. It has to happen before
    // the move, while the transform still tells where the player fell.
    if (!std::exchange(m_sent, true))
        SendAnalytics(*ground);
    Transform().SetPosition(ground->point + Vector3(0, 0.1f, 0));
}

std::optional<engine::PhysicsHit> GroundFallHelper::FindGround(float above, float reach) const
{
    return engine::Physics::CastRay(Transform().Position() + Vector3::Up() * above, -Vector3::Up(), reach, m_layerMask);
}

// Uses the ordinary look and not the rescue ray, needs no switch, moves nobody and leaves m_sent
// alone.
void GroundFallHelper::DebugTest()
{
    if (const auto ground = FindGround(1.0f, m_fallCheckDistance))
        SendAnalytics(*ground);
    else
        engine::Log::Warning("Warning: GroundFallHelper DebugTest failed - no Raycast failed");
}

void GroundFallHelper::SendAnalytics(const engine::PhysicsHit& ground) const
{
    const auto& run = GameContext::Instance()->GameModeManager;
    // Null if the collider hit is no terrain; the event then carries the text "null".
    const auto* terrain = dynamic_cast<const engine::Terrain*>(ground.collider.get());
    AnalyticEvent event = Analytics::Event("GroundFall");
    TrackingHelper::AppendLevelParams(event, true);
    event.AddString("Position", PlaceText(Transform().Position()))
        .AddString("Heading", m_playerMovement ? PlaceText(m_playerMovement->PlayerHeading()) : "null")
        .AddString("DistanceLeft", run ? base::Format("{0:0.00}", run->GetRemainingRunDistance()) : "null")
        .AddString("Terrain", terrain ? terrain->Name() : "null")
        .Send();
    std::string message = "### Fallen Through Ground Event ###";
    for (const auto& [name, value] : event.Attributes)
        message += base::Format("\n [{0}]: {1}", name, AnalyticEvent::ToText(value));
    engine::Log::Error(message);
}
