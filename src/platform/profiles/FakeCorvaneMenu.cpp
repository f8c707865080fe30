/*
 * Hands out what a developer typed into two text fields, read afresh on each call, and opens the
 * way to the button that belongs to the menu.
 */
#include "platform/profiles/FakeCorvaneMenu.h"

#include "engine/controls/Selectable.h"
#include "engine/controls/TextField.h"
#include "engine/types/TypeBuilder.h"

void FakeCorvaneMenu::Describe(engine::TypeBuilder<FakeCorvaneMenu>& type)
{
    type.Field("m_idField", &FakeCorvaneMenu::m_idField)
        .Field("m_tokenField", &FakeCorvaneMenu::m_tokenField)
        .Method("Complete", &FakeCorvaneMenu::Complete);
}

std::string FakeCorvaneMenu::UserID() const
{
    // The fallback equals the id that MultiProfileEmulator starts with, so an empty field leads
    // back to that player.
    return m_idField->GetText().empty() ? "shared" : m_idField->GetText();
}

std::string FakeCorvaneMenu::Token() const
{
    return m_tokenField->GetText();
}

void FakeCorvaneButton::Describe(engine::TypeBuilder<FakeCorvaneButton>& type)
{
    type.Field("m_button", &FakeCorvaneButton::m_button);
}

engine::Button* FakeCorvaneButton::Button() const
{
    return m_button.get();
}
