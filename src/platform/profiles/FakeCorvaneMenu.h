#pragma once

#include "engine/objects/Component.h"

#include <string>

namespace engine
{
class Button;
class TextField;
} // namespace engine

/// Where a developer says which player takes over.
class FakeCorvaneMenu : public engine::Component
{
    ENGINE_TYPE(FakeCorvaneMenu, engine::Component)

public:
    std::string UserID() const; // "shared" for a field left empty
    std::string Token() const;
    bool IsComplete() const { return m_isComplete; }
    void Complete() { m_isComplete = true; }

protected:
    void OnEnable() override { m_isComplete = false; }

private:
    engine::Ref<engine::TextField> m_idField;
    engine::Ref<engine::TextField> m_tokenField;
    bool m_isComplete = false;
};

/// Opens that menu.
class FakeCorvaneButton : public engine::Component
{
    ENGINE_TYPE(FakeCorvaneButton, engine::Component)

public:
    engine::Button* Button() const;

private:
    engine::Ref<engine::Button> m_button;
};
