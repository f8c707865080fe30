#pragma once

#include "engine/objects/Component.h"

#include <string>

namespace engine
{
class Animator;
}
class CurrencyHandler;
class PlayerProfile;
class UIFlowNode;
class UIPopup;

/// Base of every screen: on a root object of a scene of its own. UIManager calls it on the way through the game; a
/// screen leaves by firing a trigger, and the flow graph knows where that leads.
///
/// OnCreate → OnInitialiseRoutine → (OnFlowNodeChanged → OnScreenEnter → … → OnScreenExit) any number of times
class UIScreen : public engine::Component
{
    ENGINE_TYPE(UIScreen, engine::Component)

public:
    /// Once, when the scene was loaded. The next screen waits for the routine.
    virtual engine::Routine OnInitialiseRoutine();
    /// Became the current screen, or a node of the same scene was entered.
    virtual void OnScreenEnter();
    virtual void OnFocusRegained() {}
    virtual void OnPopupLaunchedOver([[maybe_unused]] UIPopup& popup) {}
    /// After the outro.
    virtual void OnScreenExit();
    /// Before OnScreenEnter, but not at the first node of a phase's own accord.
    virtual void OnFlowNodeChanged([[maybe_unused]] const UIFlowNode& newFlowNode,
                                   [[maybe_unused]] const UIFlowNode* previousFlowNode)
    {}
    /// Only on nodes that leave the back button to their screen.
    virtual void OnBackButtonHit() {}
    virtual void OnDeepLinkedTo() {}
    /// The button that the tutorial points at.
    virtual engine::Animator* GetNufButtonAnimator([[maybe_unused]] int step, [[maybe_unused]] int index)
    {
        return nullptr;
    }

    void Trigger(std::string triggerName);
    void ReturnToPreviousFlowNode();
    /// The message is a text key, or a text already. Without one of its own the button has its usual text.
    void LaunchGeneralMessagePopup(const std::string& message, bool alreadyTranslated, const std::string& buttonText);

protected:
    void OnCreate() override;

    engine::Ref<PlayerProfile> m_playerProfile; // from OnInitialiseRoutine on
    engine::Ref<CurrencyHandler> m_currencyHandler;

private:
    static inline bool s_muteSettingsApplied = false;
};
