/*
 * Turns events of the fight into sounds. OnStart subscribes to them, and each handler starts or
 * stops what belongs to its moment. The music begins when the intro cutscene ends and is stopped
 * when the run is completed, while the writhing sound runs between the two writhe events of
 * BossHealth.
 */
#include "zombies/boss/BossAudio.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/StaticGameEventHub.h"
#include "presentation/sound/Audio.h"
#include "zombies/boss/Boss.h"
#include "zombies/boss/BossHealth.h"

void BossAudio::Describe(engine::TypeBuilder<BossAudio>& type)
{
    type.Field("m_boss", &BossAudio::m_boss);
}

void BossAudio::OnStart()
{
    StaticGameEventHub::OnIntroCutsceneFinished.Add(this, &BossAudio::OnIntroCutsceneFinished);
    m_boss->Health()->OnWritheStart.Add(this, &BossAudio::OnWritheStart);
    m_boss->Health()->OnWritheFinish.Add(this, &BossAudio::OnWritheFinish);
    GameContext::Instance()->GameModeManager->OnRunCompleted.Add(this, &BossAudio::OnRunCompleted);
}

void BossAudio::OnIntroCutsceneFinished()
{
    // Unsubscribed at the first call, so a later cutscene event does not start entrance and music
    // again.
    StaticGameEventHub::OnIntroCutsceneFinished.Remove(this, &BossAudio::OnIntroCutsceneFinished);
    Audio::PlaySoundEvent(Audio::BossEntrance, m_boss->Model());
    Audio::PlaySoundEvent(Audio::BossMusic);
}

void BossAudio::OnWritheStart()
{
    Audio::PlaySoundEvent(Audio::BossWrithe, m_boss->Model());
}

void BossAudio::OnWritheFinish()
{
    Audio::StopSoundEvent(Audio::BossWrithe, m_boss->Model());
}

void BossAudio::OnRunCompleted()
{
    Audio::StopSoundEvent(Audio::BossMusic);
    Audio::PlaySoundEvent(Audio::BossMusicEnd);
}
