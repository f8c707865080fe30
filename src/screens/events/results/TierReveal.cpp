/*
 * Plays the celebration sounds and closes the tier reveal when its clip calls in, and covers the
 * tab bar for as long as the component is enabled.
 */
#include "screens/events/results/TierReveal.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "presentation/sound/Audio.h"
#include "screens/events/EventStageSelect.h"
#include "ui/UIManager.h"
#include "ui/tabbar/FrameScreen.h"

#include <array>

void TierReveal::Describe(engine::TypeBuilder<TierReveal>& type)
{
    type.Field("m_eventStageSelect", &TierReveal::m_eventStageSelect)
        .Method("TriggerAudio", &TierReveal::TriggerAudioNumbered)
        .Method("CloseTierReveal", &TierReveal::CloseTierReveal);
}

void TierReveal::TriggerAudio(AudioType audioType)
{
    // In the order of AudioType, whose value is the index here, so both must change together.
    static constexpr std::array Sounds{Audio::EventCelebrationPoints, Audio::EventCelebrationPlacement,
                                       Audio::EventCelebrationNewBest, Audio::EventCelebrationExit};
    // A clip passes a plain int. −1 becomes a huge size_t, so this one test drops values on either
    // side of the range.
    if (const auto index = static_cast<size_t>(audioType); index < Sounds.size())
        Audio::PlaySoundEvent(Sounds[index]);
}

void TierReveal::CloseTierReveal()
{
    m_eventStageSelect->CloseTierReveal();
}

void TierReveal::CoverTabBar(bool covered)
{
    const auto game = GameContext::Instance();
    if (FrameScreen* frame = game && game->UIManager ? game->UIManager->Frame() : nullptr)
        frame->SetCoveredState(covered);
}
