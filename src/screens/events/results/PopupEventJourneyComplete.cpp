/*
 * Celebrates a completed journey: shows its points, marks a new best and announces when the popup
 * has closed. The points come from the event manager's progress on entering, and the animation's
 * sounds are checked against the same progress when they are asked for.
 */
#include "screens/events/results/PopupEventJourneyComplete.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "liveops/events/SurvivalEventManager.h"
#include "presentation/sound/Audio.h"
#include "screens/events/EventParts.h"
#include "text/LocaliseTextExtensions.h"

#include <array>

void PopupEventJourneyComplete::Describe(engine::TypeBuilder<PopupEventJourneyComplete>& type)
{
    type.Field("m_pointsText", &PopupEventJourneyComplete::m_pointsText)
        .Field("m_titleText", &PopupEventJourneyComplete::m_titleText)
        .Field("m_newBest", &PopupEventJourneyComplete::m_newBest)
        .Method("TriggerAudio", &PopupEventJourneyComplete::TriggerAudioNumbered);
}

bool PopupEventJourneyComplete::IsNewBest()
{
    const EventProgress& progress = GameContext::Instance()->SurvivalEventManager->EventProgress();
    // Equalling the best is enough.
    return progress.CompletedJourneyPoints() >= progress.BestJourneyPoints();
}

void PopupEventJourneyComplete::OnPopupEnter()
{
    UIPopup::OnPopupEnter();
    const EventProgress& progress = GameContext::Instance()->SurvivalEventManager->EventProgress();
    LocaliseTextExtensions::SetParameters(m_pointsText, {EventParts::Number(progress.CompletedJourneyPoints())});
    LocaliseTextExtensions::SetText(m_titleText, "EVENTS_JOURNEY_COMPLETE");
    m_newBest->SetActive(IsNewBest());
}

void PopupEventJourneyComplete::OnPopupExit()
{
    UIPopup::OnPopupExit();
    // Raised after the base class has finished its own exit.
    PopupEventJourneyCompleteClosed.Raise();
}

// The table follows the order of AudioType. The sound for a new best stays silent unless there is
// one, so a clip may ask for it regardless; numbers outside the table are ignored.
void PopupEventJourneyComplete::TriggerAudio(AudioType audioType) const
{
    static constexpr std::array Sounds{Audio::EventCelebrationPoints, Audio::EventCelebrationPlacement,
                                       Audio::EventCelebrationNewBest, Audio::EventCelebrationExit};
    const auto index = static_cast<size_t>(audioType);
    if (index < Sounds.size() && (audioType != AudioType::NewBest || IsNewBest()))
        Audio::PlaySoundEvent(Sounds[index]);
}
