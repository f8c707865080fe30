/*
 * Lets a zombie's model hover above the place where its body stands. The height is added to the
 * model's node in Init and taken off once, by whichever comes first of a hand-to-hand fight, a
 * companion's kill or deactivation. The state goes from SWOOP to IDLE when the swoop clip ends,
 * and a fall hands back the state that it interrupted. A death effect is only noted when it is
 * asked for, and played once the death clip is over.
 */
#include "zombies/GhostZombieBehaviour.h"

#include "content/zombies/GhostZombieDefinition.h"
#include "content/zombies/ZombieAnimationSet.h"
#include "core/text/StringUtils.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Rigidbody.h"
#include "engine/picture/SkinnedMeshRenderer.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/StaticGameEventHub.h"
#include "player/dying/PlayerLastChance.h"
#include "presentation/sound/Audio.h"
#include "utils/random/RNGUtils.h"

#include <utility>

using engine::Vector3;

namespace
{

constexpr std::string_view VanishSound = "SFX/Zombie/DeathPop";
// Up is positive: a body at -0.2 is still falling, one at -0.03 has landed.
constexpr float SlowestSinking = -0.05f; // metres per second

} // namespace

void GhostZombieBehaviour::Init(ZombieAnimationSet& animations, const ::ZombieDefinition& definition,
                                const Start& start)
{
    // The definition has to be a GhostZombieDefinition, as its fields are read without a check for
    // null. It is set before the base Init, so that overrides called from there can use it.
    m_ghostDefinition = dynamic_cast<const GhostZombieDefinition*>(&definition);
    m_speedFactor = 1.0f;
    m_effectOnDeath = DeathEffect::Explosion;
    // False during the base Init, so a starting animation picked in there is the swoop; later
    // picks go to the base class.
    m_isHere = false;
    ZombieBehaviour::Init(animations, definition, start);
    m_isHere = true;
    m_floatHeight = RNGUtils::Range(m_ghostDefinition->m_floatHeightMin, m_ghostDefinition->m_floatHeightMax);
    engine::Transform& model = m_rotateNode->Transform();
    // Back to zero first, or a height left from earlier use would be added to the new one.
    model.SetLocalPosition(Vector3::Zero());
    model.SetPosition(model.Position() + Vector3::Up() * m_floatHeight);
}

// The height is set to zero as it is taken off, so further calls move nothing: at 0.5 the first
// lowers the model by 0.5, the second by 0.
void GhostZombieBehaviour::ResetModelPosition()
{
    engine::Transform& model = m_rotateNode->Transform();
    model.SetPosition(model.Position() - Vector3::Up() * std::exchange(m_floatHeight, 0.0f));
}

void GhostZombieBehaviour::OnActivated()
{
    ZombieBehaviour::OnActivated();
    // Vanish and DisableRenderers hide the ghost, so one that is used again must be shown again.
    EnableSkinnedMeshRenderers(true);
}

void GhostZombieBehaviour::OnDeactivated()
{
    ZombieBehaviour::OnDeactivated();
    ResetModelPosition();
}

void GhostZombieBehaviour::EnableSkinnedMeshRenderers(bool enable)
{
    ToggleRenderers(enable);
    if (engine::SkinnedMeshRenderer* hair = HairRenderer())
        hair->SetEnabled(enable);
}

void GhostZombieBehaviour::InitAudioEventPrefix()
{
    const std::string gender = base::EnumToText(m_ghostDefinition->m_gender);
    const std::string& prefix = m_ghostDefinition->m_audioPrefix;
    // With the prefix "Ice" and the gender text "Male" this gives "SFX/Zombie/Ice/Male/", without
    // a prefix "SFX/Zombie/Male/".
    m_audioEventPrefix = prefix.empty() ? StringUtils::Format("SFX/Zombie/{0}/", gender)
                                        : StringUtils::Format("SFX/Zombie/{0}/{1}/", prefix, gender);
}

// Coming

void GhostZombieBehaviour::PickDefaultStartingAnim()
{
    if (m_isHere) // it only stops
        return ZombieBehaviour::PickDefaultStartingAnim();
    m_movementSpeed = MovementState::STILL;
    SetState(ZombieState::SWOOP);
    m_swoopAnim = m_zombieAnimations->GetSwoopAnim();
    AnimationComponent()->Play(m_swoopAnim);
    // The queued walk takes over when the swoop ends, and StateUpdate then sees that the swoop
    // clip no longer plays and sets IDLE.
    AnimationComponent()->Queue(m_zombieAnimations->GetWalkAnim(m_zombieType));
    if (RNGUtils::RandomValue() < m_ghostDefinition->m_audioOnStartChance)
        StaticGameEventHub::InvokeZombieSound(*this, *GetObject(), ZombieSound::ALERT);
}

void GhostZombieBehaviour::StateUpdate()
{
    ZombieBehaviour::StateUpdate();
    if (State() == ZombieState::SWOOP && !AnimationComponent()->IsPlaying(m_swoopAnim))
        SetState(ZombieState::IDLE);
}

// Sinking

void GhostZombieBehaviour::EnablePhysics(bool enable)
{
    // The base goes first, so that whatever it does to the body's gravity is overruled;
    // ApplyGravity pulls instead while the flag is set.
    ZombieBehaviour::EnablePhysics(enable);
    if (m_rigidbody)
        m_rigidbody->SetUsesGravity(false);
    m_applyManualGravity = enable;
}

void GhostZombieBehaviour::OnPhysicsStep()
{
    ZombieBehaviour::OnPhysicsStep();
    if (m_initialised && m_applyManualGravity && m_rigidbody)
        ApplyGravity();
}

/// Heavy ghosts sink faster, unlike things that fall.
void GhostZombieBehaviour::ApplyGravity() const
{
    // Acceleration is force divided by mass, so one factor of mass remains: with a multiplier of
    // 0.1, mass 1 sinks at 0.1 g and mass 2 at 0.2 g.
    const float mass = m_rigidbody->Mass();
    m_rigidbody->AddForce(engine::Physics::Gravity() * (m_ghostDefinition->m_gravityMultiplier * mass * mass));
}

void GhostZombieBehaviour::StartFalling(engine::Rigidbody& body)
{
    // The routine can outlast the FALLING state, which UpdateFalling may end early. Starting again
    // meanwhile could save FALLING as the state to go back to.
    if (m_fall.Running())
        return;
    m_stateBeforeFalling = State();
    SetState(ZombieState::FALLING);
    m_speedFactor = m_ghostDefinition->m_fallingForwardSpeedMultiplier;
    m_fall = StartRoutine(FallingCoroutine(&body));
}

engine::Routine GhostZombieBehaviour::FallingCoroutine(engine::Ref<engine::Rigidbody> body)
{
    // One step passes before the speed is looked at, since a fall that has just begun may not show
    // in it yet. The loop also ends if the body is gone.
    do
        co_await engine::PhysicsStep();
    while (body && body->Velocity().y < SlowestSinking);
    m_speedFactor = 1.0f;
    // The dead get their normal speed back too, but a walk must not replace their death clip.
    if (!IsDead())
        AnimationComponent()->CrossFade(GetRandomAnimationBySpeed(m_movementSpeed));
}

/// It has no movement for falls, so it goes on with what it did, and keeps the fall's speed until it lands.
void GhostZombieBehaviour::UpdateFalling()
{
    if (!AnimationComponent()->IsPlaying(m_fallingAnim))
        SetState(m_stateBeforeFalling);
}

// Groans and deaths

engine::Routine GhostZombieBehaviour::PlayGroan(ZombieSound sound, float delay)
{
    return ZombieBehaviour::PlayGroan(sound == ZombieSound::IDLE ? ZombieSound::ALERT : sound, delay);
}

void GhostZombieBehaviour::BeginDeath(const Death& death)
{
    // Lowered before the base begins the death, so that whatever starts there finds the model on
    // the ground.
    if (death.companion)
        ResetModelPosition();
    ZombieBehaviour::BeginDeath(death);
}

void GhostZombieBehaviour::UpdateStateDead()
{
    // A clip's name doubles as a flag: empty means that there is nothing to wait for. Clearing it
    // below makes each ending count once, and for m_deathAnim also turns PlayingDeathAnim false.
    const auto hasEnded = [this](const std::string& clip) {
        return !clip.empty() && !AnimationComponent()->IsPlaying(clip);
    };
    if (hasEnded(m_deathAnim))
    {
        m_deathAnim.clear();
        // Plays the effect that StartDeathEffect put aside, and returns to the default for the
        // next death.
        Vanish(std::exchange(m_effectOnDeath, DeathEffect::Explosion));
    }
    if (hasEnded(m_explodeAnim))
    {
        m_explodeAnim.clear();
        Vanish(DeathEffect::Explosion);
    }
}

void GhostZombieBehaviour::Vanish(DeathEffect effect)
{
    PlayDeathEffect(effect);
    Audio::PlaySoundEvent(VanishSound, GetObject());
    EnableSkinnedMeshRenderers(false);
}

void DisableGhostRenderers::Describe(engine::TypeBuilder<DisableGhostRenderers>& type)
{
    type.Method("DisableRenderers", &DisableGhostRenderers::DisableRenderers);
}

void DisableGhostRenderers::DisableRenderers()
{
    const engine::SceneObject* attacker = GameContext::Instance()->PlayerLastChance->ZombieAttackerGameobject();
    // Does nothing when nobody holds the player, or when the one who does is no ghost.
    if (auto* ghost = attacker ? attacker->GetComponent<GhostZombieBehaviour>() : nullptr)
        ghost->EnableSkinnedMeshRenderers(false);
}
