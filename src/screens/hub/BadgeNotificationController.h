#pragma once

#include "engine/objects/Component.h"
#include "liveops/EventTrackType.h"
#include "ui/tabbar/SpotlightModes.h"

class SpotlightManager;

/// The badges of one of the hub's mode buttons: "new", and "!" for a prize that waits.
class BadgeNotificationController : public engine::Component
{
    ENGINE_TYPE(BadgeNotificationController, engine::Component)

public:
    void Init(FrameButton buttonType, EventTrackType eventTrackType = EventTrackType::Common, bool interactable = true);
    void Refresh();

    bool HasNew() const { return m_newBage && m_newBage->ActiveSelf(); }
    bool HasExclamation() const { return m_excalamationBadge && m_excalamationBadge->ActiveSelf(); }
    FrameButton ButtonType() const { return m_buttonType; }
    // These two show from the next refresh on.
    bool IsDisabled() const { return m_isDisabled; }
    void SetIsDisabled(bool disabled) { m_isDisabled = disabled; }
    void CheckIfButtonIsSpotlight(SpotlightModes mode);

private:
    enum class Badge
    {
        None,
        New,
        Exclamation,
    };
    Badge ChooseBadge() const;
    Badge ChooseEventBadge() const;

    engine::Ref<engine::SceneObject> m_newBage;
    engine::Ref<engine::SceneObject> m_excalamationBadge;
    engine::Ref<SpotlightManager> m_spotlightManager; // may be missing

    FrameButton m_buttonType = FrameButton::Event;
    EventTrackType m_eventTrackType = EventTrackType::Common;
    bool m_isDisabled = false;
    bool m_isInteractable = true;
    bool m_isButtonSpotlight = false; // then the spotlight tells the news
};
