#pragma once

#include "engine/objects/Component.h"

/// Names the child that holds all that shows of an object, which can so be hidden while it goes on working.
class VisualContent : public engine::Component
{
    ENGINE_TYPE(VisualContent, engine::Component)

public:
    void SetVisible(bool visible) { Node->SetActive(visible); }

    engine::Ref<engine::SceneObject> Node;
};

/// Objects without a VisualContent are always visible.
namespace VisualContentExtensions
{

void SetVisible(const engine::SceneObject& object, bool visible);
bool IsVisible(const engine::SceneObject& object);

} // namespace VisualContentExtensions
