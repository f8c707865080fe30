/*
 * Moves the content of the LineLayout on its object by changing the top padding, and writes the
 * new value into a text. Start and Change both go through SetTop, so the layout and the shown
 * number stay in step.
 */
#include "platform/packs/AndroidHubSrinker.h"

#include "engine/controls/Layout.h"
#include "engine/types/TypeBuilder.h"
#include "text/LocaliseTextExtensions.h"

#include <string>

void AndroidHubSrinker::Describe(engine::TypeBuilder<AndroidHubSrinker>& type)
{
    type.Field("text", &AndroidHubSrinker::text).Method("Change", &AndroidHubSrinker::Change);
}

void AndroidHubSrinker::OnStart()
{
    SetTop(45.0f);
}

void AndroidHubSrinker::Change(int32_t margin)
{
    // Counts from the present padding: 45 and a margin of -10 give 35.
    SetTop(GetComponent<engine::LineLayout>()->GetPadding().top + static_cast<float>(margin));
}

void AndroidHubSrinker::SetTop(float top)
{
    auto* column = GetComponent<engine::LineLayout>();
    // Works on a copy so that the other three sides keep their values.
    engine::LayoutGroup::Padding padding = column->GetPadding();
    padding.top = top;
    column->SetPadding(padding);
    LocaliseTextExtensions::SetText(text, std::to_string(static_cast<int>(top)));
}
