#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"

#include <string>

namespace engine
{
class Animator;
class TextField;
} // namespace engine

/// Asks during a run what a new companion is called.
class InGameCompanionNameEntryUI : public engine::Component
{
    ENGINE_TYPE(InGameCompanionNameEntryUI, engine::Component)

public:
    engine::Event<const std::string&> OnCompanionNameSet;

    /// Nobody is called nothing.
    void OnTextChanged(std::string text);
    void ContinueOnClick();

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    engine::Ref<engine::SceneObject> m_continueButton;
    engine::Ref<engine::TextField> m_inputField;
    engine::Ref<engine::Animator> m_animator;
    std::string m_suggestion; // text key; those without a keyboard need not write
};
