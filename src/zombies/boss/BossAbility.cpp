/*
 * Times and casts boss abilities. OnAbilityStarted either casts at once or sets a countdown that
 * OnUpdate advances, and both paths end in the subclass's CastAbility, which here sets off an
 * animation or a taunt. A shared coroutine returns pooled objects once the player has left them
 * behind.
 */
#include "zombies/boss/BossAbility.h"

#include "engine/animation/Animator.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/running/PlayerMovement.h"
#include "presentation/sound/Audio.h"
#include "utils/collections/ListUtils.h"

void BossAbility::Describe(engine::TypeBuilder<BossAbility>& type)
{
    type.Field("m_delay", &BossAbility::m_delay).Field("m_ignoreTimeLimits", &BossAbility::m_ignoreTimeLimits);
}

void BossAbility::OnAbilityStarted(engine::SceneObject* bossModel)
{
    // Stored before any cast, because without a delay CastAbility runs inside this call and may
    // need the model.
    m_bossModel = bossModel;
    if (m_delay == Utils::NoTimerRunning)
        CastAbility();
    else
        m_currentTime = m_delay;
}

void BossAbility::OnUpdate()
{
    if (Utils::UpdateTimer(m_currentTime, engine::Time::Delta()))
        CastAbility();
}

engine::Routine BossAbility::GiveBackBehindPlayer(GameObjectPoolReference object)
{
    constexpr float OutOfSight = 10.0f; // metres
    const auto player = GameContext::Instance()->PlayerMovement;
    // With the player at z = 50, the object stays until its z is 40 or less. Both references are
    // tested again each frame, as either may vanish during the wait.
    while (object.IsValid() && player &&
           object.Instance()->Transform().Position().z > player->Transform().Position().z - OutOfSight)
        co_await engine::NextFrame();
    // The loop also ends when the object itself has gone, which leaves nothing to dispose of.
    if (object.IsValid())
        object.Dispose();
}

// Movements

void BossAbilityAnimate::Describe(engine::TypeBuilder<BossAbilityAnimate>& type)
{
    type.Field("m_animator", &BossAbilityAnimate::m_animator)
        .Field("m_animationTriggerOptions", &BossAbilityAnimate::m_animationTriggerOptions);
}

void BossAbilityAnimate::CastAbility()
{
    m_animator->SetTrigger(ListUtils::RandomItem(m_animationTriggerOptions));
    m_animator->SetBool("Writhe", false);
}

// Sounds

void BossAbilityPlayAudio::Describe(engine::TypeBuilder<BossAbilityPlayAudio>& type)
{
    type.Field("m_audioType", &BossAbilityPlayAudio::m_audioType);
}

void BossAbilityPlayAudio::CastAbility()
{
    if (m_audioType == AudioType::MOCK)
        Audio::PlaySoundEvent(Audio::BossTaunt, m_bossModel.get());
}
