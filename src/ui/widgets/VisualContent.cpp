/*
 * Shows or hides an object through its VisualContent node.
 */
#include "ui/widgets/VisualContent.h"

#include "engine/types/TypeBuilder.h"

void VisualContent::Describe(engine::TypeBuilder<VisualContent>& type)
{
    type.Field("Node", &VisualContent::Node).Method("SetVisible", &VisualContent::SetVisible);
}

void VisualContentExtensions::SetVisible(const engine::SceneObject& object, bool visible)
{
    // Without a VisualContent there is nothing to switch and the call does nothing, which fits
    // IsVisible still answering true.
    if (auto* content = object.GetComponent<VisualContent>())
        content->SetVisible(visible);
}

bool VisualContentExtensions::IsVisible(const engine::SceneObject& object)
{
    const auto* content = object.GetComponent<VisualContent>();
    return !content || content->Node->ActiveSelf();
}
