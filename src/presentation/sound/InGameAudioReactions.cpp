/*
 * Answers callbacks from the player, the zombies and props by playing named sound events. Names
 * are often put together from a format, a gender and an index, and the sound is played on the
 * player's physics object, on the zombie's object or on the thing that was hit. A struggle
 * silences the breath and starts two events; an escape stops these and normally lets the breath
 * return, while death stops them, keeps the breath silent and fades the mix. Whatever must be
 * stopped later is remembered by the name or rate it was started with.
 */
#include "content/CharacterData.h"
#include "content/CharacterDataManager.h"
#include "core/text/StringUtils.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/WorldManager.h"
#include "presentation/sound/Audio.h"
#include "presentation/sound/InGameAudio.h"
#include "utils/random/RNGUtils.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieState.h"

// What the player does and suffers, and what the dead have to say about it.

using engine::Time;

namespace
{

std::string NameOf(std::string_view format, const ZombieBehaviour* zombie, int index)
{
    // Without a zombie the male form is used, so that the name is still complete.
    const auto gender = zombie ? zombie->ZombieDefinition()->m_gender : ZombieDefinition::Gender::Male;
    return StringUtils::Format(format, base::EnumToText(gender), index);
}

} // namespace

void InGameAudio::PlayOnPlayer(std::string_view event) const
{
    Audio::PlaySoundEvent(event, m_playerPhysics.get());
}

void InGameAudio::StopOnPlayer(std::string_view event) const
{
    Audio::StopSoundEvent(event, m_playerPhysics.get());
}

void InGameAudio::OnFootstep(SceneObject*, const std::string& surface, bool isStep)
{
    // Steps and landings are silent in cutscenes and once the run is completed.
    if (m_inCutscene || m_gameModeManager->m_runCompleted)
        return;
    // A surface missing from the map sounds like cement, and there a landing uses the same event
    // as a step.
    const auto found = m_footstepSurfaceToEventMap.find(surface);
    if (found == m_footstepSurfaceToEventMap.end())
        PlayOnPlayer(Audio::FootstepsCement);
    else
        PlayOnPlayer(isStep ? found->second : found->second + "Land");
}

// Breath

void InGameAudio::OnBreathingRateChanged(BreathingRate, BreathingRate to)
{
    // Must come before StartBreathing, which overwrites the rate that the stop event is named
    // after. The other way round, the old breath would go on under the new one.
    StopBreathing();
    // Recorded even during a pause, so that resuming uses the newest rate.
    m_lastBreathingRate = to;
    if (!m_playerBreathingPaused)
        StartBreathing();
}

void InGameAudio::PauseBreathing(bool pause)
{
    // Set before anything else, so that a change of rate from now on no longer starts the breath
    // by itself.
    m_playerBreathingPaused = pause;
    StopBreathing();
    if (!pause)
        StartBreathing();
}

void InGameAudio::StartBreathing()
{
    // Copied at the moment of playing, so StopBreathing names the event that is really sounding
    // even if another rate is reported in the meantime.
    m_lastPlayedBreathingRate = m_lastBreathingRate;
    PlayOnPlayer(StringUtils::Format(Audio::PlayerBreathingFormat, base::EnumToText(m_lastPlayedBreathingRate)));
}

void InGameAudio::StopBreathing()
{
    StopOnPlayer(StringUtils::Format(Audio::PlayerBreathingFormat, base::EnumToText(m_lastPlayedBreathingRate)));
}

// Body

void InGameAudio::OnPlayerImpact(ImpactMaterial::WeightType)
{
    // The weight of the impact makes no difference to the sound.
    PlayOnPlayer(Audio::PlayerImpact);
}

void InGameAudio::OnPlayerJump()
{
    PlayOnPlayer(Audio::PlayerJump);
}

void InGameAudio::OnPlayerGapJump()
{
    PlayOnPlayer(Audio::PlayerGapJump);
}

void InGameAudio::OnPlayerStumble(float, ZombieBehaviour* zombie, int)
{
    // A zombie skips both tests. A prop stumble must win the draw and also fall outside the
    // cool-down.
    if (!zombie && (RNGUtils::RandomValue() >= m_propStumbleSoundChance ||
                    Time::Game() - m_lastStumbleTime < m_propStumbleSoundCoolDown))
        return;
    // Reached only when a sound follows, so a silent stumble does not lengthen the cool-down,
    // whereas one over a zombie starts it anew.
    m_lastStumbleTime = Time::Game();
    PlayOnPlayer(zombie ? Audio::PlayerZombieGlance : Audio::PlayerStumble);
}

// In the arms of a zombie

void InGameAudio::OnZombieDeathStart(ZombieBehaviour* zombie, int index)
{
    PlayOnPlayer(NameOf(Audio::ZombieDeathStartFormat, zombie, index));
}

void InGameAudio::OnZombieStruggle(ZombieBehaviour* zombie, int index)
{
    // The breath gives way to the struggle, and it is up to the escapes to bring it back.
    PauseBreathing(true);
    m_audioStruggleEventZombie = NameOf(Audio::OnZombieStruggleFormat, zombie, index);
    PlayOnPlayer(m_audioStruggleEventZombie);
    // Sounds together with the zombie's event, and StopStruggle ends both.
    PlayOnPlayer(Audio::PlayerDeathStart);
}

void InGameAudio::OnZombieShankEscape(ZombieBehaviour* zombie, int index)
{
    // The struggle ends first, so that it does not run on under the escape.
    StopStruggle();
    PauseBreathing(false);
    PlayOnPlayer(NameOf(Audio::OnZombieShankEscapeFormat, zombie, index));
}

void InGameAudio::OnZombieCompanionEscape(ZombieBehaviour* zombie, int index)
{
    StopStruggle();
    const CharacterData* const character = CharacterDataManager::Current();
    // With no current character the breath resumes. For one that suppresses it, breathing stays
    // paused until a later PauseBreathing(false).
    if (!character || !character->m_suppressBreathingAfterCompanionSave)
        PauseBreathing(false);
    PlayOnPlayer(NameOf(Audio::OnZombieCompanionEscapeFormat, zombie, index));
}

void InGameAudio::OnZombieWeaponEscape(ZombieBehaviour*, LastChanceSaveComponent*)
{
    // Plays no escape sound of its own, unlike the other two escapes.
    StopStruggle();
    PauseBreathing(false);
}

void InGameAudio::StopStruggle()
{
    // The name is kept after stopping, so a later call asks to stop the same event again.
    StopOnPlayer(m_audioStruggleEventZombie);
    StopOnPlayer(Audio::PlayerDeathStart);
}

void InGameAudio::OnPlayerBeginDeath(ZombieBehaviour* zombie, int index, PlayerDeath::PlayerDeathType type)
{
    StopStruggle();
    // Nothing further down resumes the breath.
    PauseBreathing(true);
    const CharacterData* const character = CharacterDataManager::Current();
    // A special death sound needs both the type of death and the character's consent. A bullet
    // death of a character without m_useBulletDeathAudio gets the ordinary sound, by the zombie's
    // gender and index.
    if (type == PlayerDeath::PlayerDeathType::Bullets && character && character->m_useBulletDeathAudio)
        PlayOnPlayer(Audio::OnPlayerDiedBullet);
    else if (type == PlayerDeath::PlayerDeathType::FlatWall && character && character->m_useFlatwallDeathAudio)
        PlayOnPlayer(Audio::OnPlayerDiedFlatWall);
    else
        PlayOnPlayer(NameOf(Audio::OnPlayerDiedFormat, zombie, index));
    m_deathFadeSnapShot.MoveTo(m_deathFadeSnapshotTransitionTime);
}

// The dead

void InGameAudio::OnZombieSound(ZombieBehaviour& zombie, SceneObject& object, ZombieSound sound)
{
    // Once the player is dead these sounds stop, but a zombie's death cry and knockback do not
    // pass through here and are still heard.
    if (!m_playerDeath->IsAlive())
        return;
    const auto suffix = [&]() -> std::string {
        switch (sound)
        {
        case ZombieSound::IDLE:
            return std::string(Audio::ZombieIdle);
        case ZombieSound::ALERT:
            return std::string(Audio::ZombieAlert);
        case ZombieSound::ATTACKING:
            return std::string(Audio::ZombieAttack);
        // Leaves the switch for the level's own stand-up sound, whose enum text serves directly as
        // the suffix.
        case ZombieSound::GET_UP:
            break;
        }
        return base::EnumToText(m_worldManager->m_levelDefinitionHeader->m_zombieStandUpOverride);
    };
    PlayVoice(zombie, suffix(), object);
}

/// Each kind of the dead may have a voice of its own: Walker04, a woman, speaks as "WalkerFemale".
void InGameAudio::PlayVoice(const ZombieBehaviour& zombie, std::string_view suffix, const SceneObject& object)
{
    const ZombieDefinition& definition = *zombie.ZombieDefinition();
    // Cuts the name at its first digit. A name without digits is kept whole, since substr then
    // runs to the end.
    const std::string kind = definition.Name().substr(0, definition.Name().find_first_of("0123456789"));
    Audio::PlaySoundVariant(zombie.GetAudioEventString(suffix), kind + base::EnumToText(definition.m_gender), &object);
}

void InGameAudio::OnZombieStateChange(ZombieBehaviour& zombie, SceneObject& object, ZombieState, ZombieState to)
{
    // Other changes of state make no sound here.
    if (to == ZombieState::DEAD)
        PlayVoice(zombie, Audio::ZombieDeath, object);
}

void InGameAudio::OnZombieKnockback(ZombieBehaviour& zombie, SceneObject& object)
{
    const ZombieDefinition& definition = *zombie.ZombieDefinition();
    std::string event = StringUtils::Format(Audio::OnZombieKnockbackFormat, base::EnumToText(definition.m_gender));
    // The ending goes behind the finished name, so a large zombie needs an event of its own for
    // each gender.
    if (definition.m_size == ZombieDefinition::Size::Large)
        event += "Large";
    Audio::PlaySoundEvent(event, &object);
}

void InGameAudio::OnPropCollision(SceneObject&, SceneObject& hit, ImpactMaterial* material, PropCollisionType)
{
    // Things without an impact material are silent, as are materials without an event below.
    if (!material)
        return;
    // The sound is played on the thing that was hit, not on the prop.
    if (const auto found = m_impactMaterialToEventMap.find(material->Material());
        found != m_impactMaterialToEventMap.end())
        Audio::PlaySoundEvent(found->second, &hit);
}
