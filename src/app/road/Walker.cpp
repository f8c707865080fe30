/*
 * Moves the player along the road: each frame it turns the eyes, then walks, and past the end of
 * the road loads the same scene again. Both movements are smoothed by SmoothDamp, which keeps its
 * rate of change in m_lookChange and m_speedChange from frame to frame, so nothing else may write
 * to them. Walk sets the height anew from m_eyeHeight each time and overwrites a height set
 * elsewhere.
 */
#include "app/road/Walker.h"

#include "app/road/Pointer.h"
#include "engine/input/Input.h"
#include "engine/maths/Numbers.h"
#include "engine/objects/Objects.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/physics/Physics.h"
#include "engine/scenes/Scene.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace road
{

namespace
{

constexpr float StepLength = 0.72f; // metres
constexpr float StepRise = 0.022f;  // metres that the eyes go up and down
constexpr float MostTilt = 0.35f;   // of gravity, for the full speed aside

} // namespace

void Walker::Describe(TypeBuilder<Walker>& type)
{
    type.Field("m_eyes", &Walker::m_eyes)
        .Field("m_torch", &Walker::m_torch)
        .Field("m_speed", &Walker::m_speed)
        .Method("ToggleTorch", &Walker::ToggleTorch);
}

void Walker::OnStart()
{
    m_eyeHeight = Transform().Position().y;
    // Look adds to these angles instead of to the current ones, so its turns do not pile up.
    m_straightAhead = m_eyes->Transform().LocalEulerAngles();
    // Smoke and dust did not wait for the player.
    for (ParticleSystem* drifting : FindComponents<ParticleSystem>())
        if (drifting->Loops())
            drifting->Advance(6.0f, ParticleSystem::Reach::Own);
}

void Walker::OnUpdate()
{
    if (Input::ButtonDown("Torch"))
        ToggleTorch();
    Look();
    Walk();
    if (Transform().Position().z > m_roadEnd)
        Scenes::Load(GetObject()->Scene()->Path());
}

void Walker::ToggleTorch()
{
    m_torch->SetActive(!m_torch->ActiveSelf());
    Sound::Post("SFX/Button/Press", SoundAction::Play);
}

void Walker::Look()
{
    const Vector2 pointer = PointerFromMiddle();
    // At the right edge this aims for 16 degrees about y, at the top for -8 about x.
    m_look = SmoothDamp(m_look, Vector3(-pointer.y * m_lookUp, pointer.x * m_lookAside, 0), m_lookChange, 0.18f, 1e6f,
                        Time::Delta());
    m_eyes->Transform().SetLocalEulerAngles(m_straightAhead + m_look);
}

void Walker::Walk()
{
    // The axis goes from standing at -1 over 0.8 at rest to 1.6 at 1. An obstacle makes the wish
    // 0, and the smoothing brings the player to a soft stop.
    const float wish = IsWayFree() ? m_speed * (1.0f + Input::Axis("Vertical")) : 0.0f;
    m_currentSpeed = SmoothDamp(m_currentSpeed, wish, m_speedChange, 0.4f, 1e6f, Time::Delta());
    // A tilt of 0.175 counts as 0.5, or 0.8 metres per second. The clamp keeps keys and tilt
    // together within the full speed.
    const float tilt = Input::Acceleration().x / MostTilt;
    const float aside = std::clamp(Input::Axis("Horizontal") + tilt, -1.0f, 1.0f) * m_sideSpeed;

    Vector3 place = Transform().Position() + Vector3(aside, 0, m_currentSpeed) * Time::Delta();
    place.x = std::clamp(place.x, -m_roadHalfWidth, m_roadHalfWidth);
    // Counts the way in steps, sideways included. Passing a whole number sounds a footstep, as
    // from 3.9 to 4.05.
    const float steps = m_steps + Vector2(aside, m_currentSpeed).Length() * Time::Delta() / StepLength;
    if (std::floor(steps) > std::floor(m_steps))
        Sound::Post("SFX/Player/Footsteps/Cement", SoundAction::Play);
    m_steps = steps;
    // One wave per step: full height at whole numbers, when the foot sounds, and 2.2 centimetres
    // lower halfway.
    place.y = m_eyeHeight - StepRise * (0.5f - 0.5f * std::cos(m_steps * 2.0f * Pi));
    Transform().SetPosition(place);
}

bool Walker::IsWayFree() const
{
    // A sphere also meets those slightly to the side, whom a thin ray would miss. A fallen
    // Shambler has its collider off and no longer blocks.
    return !Physics::CastSphere(Transform().Position() - Vector3(0, 0.6f, 0), 0.3f, Vector3::Forward(), 1.4f,
                                Layers::Mask({"Shootable"}));
}

} // namespace road
