/*
 * Screens write and read labels here, and a `LocaliseText` on the same object takes precedence
 * over the label itself. With one, the string is a key; without, it goes word for word into the
 * `SmartText` or `TextLabel`, and the parameters are ignored. `GetText` chooses in the same order,
 * so what it returns can be handed back to `SetText`.
 */
#include "text/LocaliseTextExtensions.h"

#include "engine/controls/TextLabel.h"
#include "text/SmartText.h"

namespace
{

LocaliseText* LocaliserOf(const engine::Ref<engine::Graphic>& textField)
{
    return textField ? textField->GetComponent<LocaliseText>() : nullptr;
}

} // namespace

void LocaliseTextExtensions::SetText(engine::Ref<engine::Graphic> textField, std::string_view text,
                                     const LocaliseText::TextParameters& parameters)
{
    if (LocaliseText* localise = LocaliserOf(textField))
        localise->Show(std::string(text), parameters);
    else if (auto* smartText = dynamic_cast<SmartText*>(textField.get()))
        smartText->SetText(std::string(text));
    else if (auto* label = dynamic_cast<engine::TextLabel*>(textField.get()))
        label->SetText(std::string(text));
}

void LocaliseTextExtensions::SetParameters(engine::Ref<engine::Graphic> textField,
                                           const LocaliseText::TextParameters& parameters)
{
    // `Show` takes the key by value, so it works on a copy while it replaces the member that `Key`
    // refers to.
    if (LocaliseText* localise = LocaliserOf(textField))
        localise->Show(localise->Key(), parameters);
}

std::string LocaliseTextExtensions::GetText(engine::Ref<engine::Graphic> textField)
{
    if (const LocaliseText* localise = LocaliserOf(textField))
        return localise->Key();
    if (const auto* smartText = dynamic_cast<SmartText*>(textField.get()))
        return smartText->GetText();
    const auto* label = dynamic_cast<engine::TextLabel*>(textField.get());
    return label ? label->GetText() : std::string();
}
