#pragma once

#include "engine/controls/Graphic.h"
#include "text/LocaliseText.h"

#include <string>
#include <string_view>

/// How screens write on their labels, be they a `SmartText` or a `TextLabel`:
///
///     LocaliseTextExtensions::SetText(m_title, "COMPANION_LEVEL", {level});
namespace LocaliseTextExtensions
{

/// With a `LocaliseText` beside it, the label shows the text under this key; else these very words. Nothing happens
/// when the label is gone.
void SetText(engine::Ref<engine::Graphic> textField, std::string_view text,
             const LocaliseText::TextParameters& parameters = {});
/// Fills the text under the same key anew. Without a `LocaliseText` nothing happens.
void SetParameters(engine::Ref<engine::Graphic> textField, const LocaliseText::TextParameters& parameters);
/// The key where there is a `LocaliseText`, else the words.
std::string GetText(engine::Ref<engine::Graphic> textField);

} // namespace LocaliseTextExtensions
