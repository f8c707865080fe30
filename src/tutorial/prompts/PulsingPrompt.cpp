#include "tutorial/prompts/PulsingPrompt.h"

#include "engine/controls/Aim.h"
#include "engine/controls/Canvas.h"
#include "engine/controls/Selectable.h"
#include "game/GameContext.h"
#include "ui/UIManager.h"

void PulsingPrompt::OnLateUpdate()
{
    GetComponent<engine::CanvasGroup>()->SetAlpha(CanBePressed() ? 1.0f : 0.0f);
}

bool PulsingPrompt::CanBePressed() const
{
    const auto* control = GetComponentInParents<engine::Selectable>();
    if (!control)
        return true;
    const bool mayBeCovered = GameContext::Instance()->UIManager->GetTopMostPopup() != nullptr;
    return control->IsInteractable() && (!mayBeCovered || engine::Aim::At(*control->GetObject()).point);
}
