#pragma once

#include "engine/objects/Component.h"

#include <string>

namespace engine
{
class Animator;
}
class CurrencyHandler;
class PlayerProfile;

/// Base of every popup: on a root object of a scene of its own, opened over a screen or another popup by a trigger.
///
/// OnCreate → (OnPopupEnter → OnFocusLost → OnFocusRegained → OnOutroAnimStarted → OnPopupExit) any number of times
class UIPopup : public engine::Component
{
    ENGINE_TYPE(UIPopup, engine::Component)

public:
    virtual void OnPopupEnter() {}
    /// Another popup opened over this one.
    virtual void OnFocusLost() {}
    virtual void OnFocusRegained() {}
    /// After the outro.
    virtual void OnPopupExit() {}
    /// Only for popups whose definition asks for it.
    virtual void OnBackButtonPressed() {}
    virtual void OnOutroAnimStarted() {}
    virtual void OnDeepLinkedTo() {}
    /// The button that the tutorial points at.
    virtual engine::Animator* GetNufButtonAnimator([[maybe_unused]] int step, [[maybe_unused]] int index)
    {
        return nullptr;
    }

    void Trigger(std::string triggerName);
    /// Closes the popup on top, which is this one while it has the focus.
    void ClosePopup();
    void ClosePopupWithParams(bool suppressFocusRegainedEvent, bool skipAnims);

protected:
    void OnCreate() override;

    engine::Ref<PlayerProfile> m_playerProfile;
    engine::Ref<CurrencyHandler> m_currencyHandler;
};
