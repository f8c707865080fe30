#include "screens/events/results/TierReveal.h"

#include "engine/types/TypeBuilder.h"
#include "presentation/sound/Audio.h"
#include "screens/events/EventStageSelect.h"

#include <array>

void TierReveal::Describe(engine::TypeBuilder<TierReveal>& type)
{
    type.Field("m_eventStageSelect", &TierReveal::m_eventStageSelect)
        .Method("TriggerAudio", &TierReveal::TriggerAudioNumbered)
        .Method("CloseTierReveal", &TierReveal::CloseTierReveal);
}

void TierReveal::TriggerAudio(AudioType audioType)
{
    static constexpr std::array Sounds{
        "SFX/EventCelebration/EventCelebration1", "SFX/EventCelebration/EventCelebration2",
        "SFX/EventCelebration/EventCelebration3", "SFX/EventCelebration/EventCelebration4"};
    if (const auto index = static_cast<size_t>(audioType); index < Sounds.size())
        Audio::PlaySoundEvent(Sounds[index]);
}

void TierReveal::CloseTierReveal()
{
    m_eventStageSelect->CloseTierReveal();
}
