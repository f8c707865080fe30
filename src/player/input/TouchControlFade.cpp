/*
 * Copies the opacity of the TouchControls among its parents to its CanvasGroup; both must exist.
 */
#include "player/input/TouchControlFade.h"

#include "engine/controls/Canvas.h"
#include "player/input/TouchControls.h"

void TouchControlFade::Follow() const
{
    GetComponent<engine::CanvasGroup>()->SetAlpha(GetComponentInParents<TouchControls>()->Opacity());
}
