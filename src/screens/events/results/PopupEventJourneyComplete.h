#pragma once

#include "engine/controls/Graphic.h"
#include "engine/events/Event.h"
#include "ui/UIPopup.h"

#include <cstdint>

/// Celebrates a journey through all stages of an event.
class PopupEventJourneyComplete : public UIPopup
{
    ENGINE_TYPE(PopupEventJourneyComplete, UIPopup)

public:
    enum class AudioType : int32_t
    {
        Points,
        Placement,
        NewBest, // silent unless it is one
        Exit,
    };

    static inline engine::Event<> PopupEventJourneyCompleteClosed;

    /// For its clip.
    void TriggerAudio(AudioType audioType) const;

    void OnPopupEnter() override;
    void OnPopupExit() override;

private:
    void TriggerAudioNumbered(int audioType) { TriggerAudio(static_cast<AudioType>(audioType)); }
    static bool IsNewBest();

    engine::Ref<engine::Graphic> m_pointsText;
    engine::Ref<engine::Graphic> m_titleText;
    engine::Ref<engine::SceneObject> m_newBest;
};
