/*
 * Turns the pistol a little towards the pointer each frame and fires on the attack button. Fire
 * holds the limit between shots, starts animation, sound, flash and smoke, and then casts a ray
 * along the same aim that the hands follow. A Shambler that is hit learns of it through TakeShot;
 * the ground only gets dust.
 */
#include "app/road/HeldPistol.h"

#include "app/road/Pointer.h"
#include "app/road/Shambler.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/controls/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/maths/Random.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/physics/Physics.h"
#include "engine/picture/Camera.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

using namespace engine;

namespace road
{

namespace
{

constexpr float Range = 80.0f;       // metres
constexpr float FlashTime = 0.05f;   // seconds
constexpr float FollowSpeed = 12.0f; // higher: sooner

} // namespace

void HeldPistol::Describe(TypeBuilder<HeldPistol>& type)
{
    type.Field("m_eyes", &HeldPistol::m_eyes)
        .Field("m_flash", &HeldPistol::m_flash)
        .Field("m_smoke", &HeldPistol::m_smoke)
        .Field("m_drops", &HeldPistol::m_drops)
        .Field("m_dust", &HeldPistol::m_dust)
        .Field("m_betweenShots", &HeldPistol::m_betweenShots)
        .Method("Fire", &HeldPistol::Fire);
}

void HeldPistol::OnStart()
{
    m_animation = GetComponent<ClipPlayer>();
    m_animation->Play("pistol_idle");
}

void HeldPistol::OnUpdate()
{
    Follow();
    const EventSystem* controls = EventSystem::Current();
    // A press on a control of the interface must not fire as well. Without an event system nothing
    // holds the shot back.
    if (Input::ButtonDown("Attack") && !(controls && controls->OverControl()))
        Fire();
}

Ray HeldPistol::Aim() const
{
    return m_eyes->ScreenToRay(Pointer());
}

void HeldPistol::Follow()
{
    // Worked out in the space of the eyes, as the result is set as a local rotation. A pointer 20
    // degrees aside makes 10 the goal; at 60 frames per second each frame covers 12 / 60 = 0.2 of
    // what is left, so 2 degrees at first.
    const Vector3 aim = m_eyes->Transform().InverseTransformDirection(Aim().direction);
    const Quaternion towards = Quaternion::LookRotation(aim);
    // The hands give way by half: they stay in their quarter of the picture.
    Transform().SetLocalRotation(
        Slerp(Transform().LocalRotation(), Slerp(Quaternion::Identity(), towards, 0.5f), Time::Delta() * FollowSpeed));
}

void HeldPistol::Fire()
{
    // m_lastShot begins at -1, so a shot at game time 0 already passes.
    if (Time::Game() - m_lastShot < m_betweenShots)
        return;
    m_lastShot = Time::Game();
    // Stopped and set back to 0, so that a shot during the last one's clip starts it afresh.
    m_animation->Stop();
    m_animation->Play("pistol_attack");
    m_animation->SetClipTime("pistol_attack", 0.0f);
    m_animation->Queue("pistol_idle", 0.1f);
    Sound::Post("SFX/Weapon/Pistol01/Shot", SoundAction::Play, GetObject());
    StartRoutine(Flash());
    m_smoke->Play();
    Strike(Aim());
}

void HeldPistol::Strike(const Ray& aim)
{
    const auto hit = Physics::CastRay(aim.origin, aim.direction, Range, Layers::Mask({"Shootable", "Ground"}));
    if (!hit)
        return;
    // The collider may sit on a limb, below the object with the Shambler.
    Shambler* shambler = hit->Object()->GetComponentInParents<Shambler>();
    ParticleSystem& splash = shambler ? *m_drops : *m_dust;
    // Drops fly back towards the shooter, dust away from the surface.
    splash.Transform().SetPositionAndRotation(hit->point,
                                              Quaternion::LookRotation(shambler ? -aim.direction : hit->normal));
    splash.Play();
    if (shambler)
        shambler->TakeShot(hit->point);
}

Routine HeldPistol::Flash()
{
    m_flash->Transform().SetLocalEulerAngles({0, 0, Random::Range(0.0f, 360.0f)});
    m_flash->SetActive(true);
    // Shorter than the preset 0.16 seconds between shots, so one flash is out before the next
    // begins.
    co_await Seconds(FlashTime);
    m_flash->SetActive(false);
}

} // namespace road
