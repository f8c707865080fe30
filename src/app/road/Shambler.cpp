/*
 * Leads one object through a circle: walk to the player, strike within reach, fall when its
 * toughness is used up, and return further along the road. The playing clip serves as its state:
 * OnUpdate acts only during walking or waiting, so a strike or a hit holds it in place until the
 * queued walk comes round. m_left at 0 or below marks it as down, and then neither OnUpdate nor
 * TakeShot does anything until ComeAgain refills it.
 */
#include "app/road/Shambler.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/maths/Numbers.h"
#include "engine/maths/Random.h"
#include "engine/objects/Objects.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

using namespace engine;

namespace road
{

namespace
{

constexpr const char* Waiting = "idle01";
constexpr float HeadHeight = 1.42f; // metres, at scale 1
constexpr float TurnSpeed = 50.0f;  // degrees per second
constexpr float SecondsDown = 7.0f;

float GroundBelow(const Vector3& place)
{
    // Starts 2 metres above and reaches 6, so it finds ground down to 4 metres below the place.
    // Without any, the height stays as it is.
    const auto ground =
        Physics::CastRay(place + Vector3::Up() * 2.0f, Vector3(0, -1, 0), 6.0f, Layers::Mask({"Ground"}));
    return ground ? ground->point.y : place.y;
}

} // namespace

void Shambler::Describe(TypeBuilder<Shambler>& type)
{
    type.Field("m_walk", &Shambler::m_walk)
        .Field("m_from", &Shambler::m_from)
        .Field("m_speed", &Shambler::m_speed)
        .Field("m_reach", &Shambler::m_reach)
        .Field("m_toughness", &Shambler::m_toughness)
        .Field("m_fall", &Shambler::m_fall);
}

void Shambler::OnStart()
{
    m_animation = GetComponent<ClipPlayer>();
    m_player = FindByTag("MainCamera");
    m_aside = Random::Range(-1.3f, 1.3f);
    m_left = m_toughness;
    m_animation->Play(m_walk);
    // Starts part of the way into the clip, so that several need not walk in step: 0.25 of a 2
    // second clip begins at 0.5.
    m_animation->SetClipTime(m_walk, m_from * m_animation->ClipLength(m_walk));
    CallLater(&Shambler::Groan, Random::Range(0.5f, 9.0f));
}

void Shambler::OnUpdate()
{
    const bool isWaiting = m_animation->IsPlaying(Waiting);
    if (m_left <= 0 || !m_player || !(isWaiting || m_animation->IsPlaying(m_walk)))
        return;
    const Vector3 eyes = m_player->Transform().Position();
    const Vector3 way = eyes - Transform().Position();
    // Measured flat, since the eyes are well above its feet. Further down, one that waits needs
    // 1.4 metres free to set off, but one that walks stops only within 0.9; with another 1.1
    // metres ahead each keeps doing what it did, instead of flickering between clips.
    if (Vector2(way.x, way.z).Length() < m_reach)
        Strike();
    else if (!IsWayFree(isWaiting ? 1.4f : 0.9f))
        m_animation->CrossFade(Waiting);
    else
    {
        m_animation->CrossFade(m_walk);
        WalkTo(eyes + Vector3(m_aside, 0, 0));
    }
}

bool Shambler::IsWayFree(float distance) const
{
    // Cast at chest height and against Forward(), which is the way it walks.
    const Vector3 chest = Transform().Position() + Vector3(0, 1, 0);
    return !Physics::CastRay(chest, -Transform().Forward(), distance, Layers::Mask({"Shootable"}));
}

void Shambler::WalkTo(const Vector3& goal)
{
    Vector3 place = Transform().Position();
    // Models of the dead look back along their objects' forward direction.
    const Quaternion towards = Quaternion::LookRotation(Vector3(place.x - goal.x, 0, place.z - goal.z));
    // It walks where it faces and not straight at the goal, so it comes round in a curve; a half
    // turn takes 3.6 seconds.
    Transform().SetRotation(RotateTowards(Transform().Rotation(), towards, TurnSpeed * Time::Delta()));
    place = place - Transform().Forward() * (m_speed * Time::Delta());
    place.y = GroundBelow(place);
    Transform().SetPosition(place);
}

void Shambler::Strike()
{
    m_animation->CrossFade("attack01", 0.15f);
    m_animation->Queue(m_walk);
    Sound::Post("SFX/Zombie/Male/Attack", SoundAction::Play, GetObject());
}

void Shambler::TakeShot(const Vector3& point)
{
    if (m_left <= 0)
        return;
    // The limit grows with the model: at scale 1.1 the head begins 1.42 * 1.1 = 1.562 metres above
    // its position.
    const bool isHead = point.y - Transform().Position().y > HeadHeight * Transform().LocalScale().y;
    Sound::Post(isHead ? "SFX/Weapon/ImpactCritical" : "SFX/Weapon/Impact", SoundAction::Play, GetObject());
    // A shot to the head takes the full toughness and so fells it at once. After one shot to the
    // body that is 2 - 3 = -1, hence the tests for 0 or below.
    m_left -= isHead ? m_toughness : 1;
    if (m_left <= 0)
        Fall();
    else
    {
        m_animation->Stop();
        m_animation->CrossFade("shot01", 0.06f);
        m_animation->Queue(m_walk);
    }
}

void Shambler::Fall()
{
    m_animation->CrossFade(m_fall, 0.08f);
    // While it lies there, its collider must neither catch shots nor block the way of others.
    GetComponent<Collider>()->SetEnabled(false);
    Sound::Post("SFX/Zombie/Male/Death", SoundAction::Play, GetObject());
    CallLater(&Shambler::ComeAgain, SecondsDown);
}

void Shambler::ComeAgain()
{
    // Counted from where the player is now, 50 to 70 metres ahead. Unrotated, the model looks back
    // along the road at the player; the height is put right by the first WalkTo.
    const Vector3 place(Random::Range(-2.2f, 2.2f), 0,
                        m_player->Transform().Position().z + Random::Range(50.0f, 70.0f));
    Transform().SetPositionAndRotation(place, Quaternion::Identity());
    GetComponent<Collider>()->SetEnabled(true);
    m_left = m_toughness;
    m_animation->Play(m_walk);
}

void Shambler::Groan()
{
    if (m_left > 0)
        Sound::Post("SFX/Zombie/Male/Idle", SoundAction::Play, GetObject());
    // Goes on while it is down, only without the sound, so the one chain begun in OnStart lasts
    // and ComeAgain need not start another.
    CallLater(&Shambler::Groan, Random::Range(5.0f, 14.0f));
}

} // namespace road
