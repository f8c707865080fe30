/*
 * Slides a button between a corner and its usual place by the opacity of the touch controls,
 * measuring both places as distances from the edge and writing the position only when that share
 * changes.
 */
#include "player/input/FreeCornerPlace.h"

#include "engine/controls/RectTransform.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/input/PlayerInput.h"
#include "player/input/PlayerInputManager.h"
#include "player/input/TouchControls.h"

#include <cmath>
#include <utility>

void FreeCornerPlace::Describe(engine::TypeBuilder<FreeCornerPlace>& type)
{
    type.Field("m_place", &FreeCornerPlace::m_place);
}

void FreeCornerPlace::OnCreate()
{
    m_usualPlace = GetComponent<engine::RectTransform>()->AnchoredPosition();
    // Kept without its sign, so that it can be blended with m_place; OnLateUpdate puts the sign
    // back.
    m_usualPlace.x = std::fabs(m_usualPlace.x);
}

void FreeCornerPlace::OnLateUpdate()
{
    const auto& input = GameContext::Instance()->PlayerInputManager;
    if (!input)
        return;
    const bool isLeftHanded = !input->PlayerInput()->UsesRightHandButtons();
    const float out = isLeftHanded ? 1.0f : input->GetComponent<TouchControls>()->Opacity();
    if (std::exchange(m_out, out) == out)
        return;
    const engine::Vector2 place = engine::Lerp(m_place, m_usualPlace, out);
    auto& rect = *GetComponent<engine::RectTransform>();
    // From a right anchor inwards is negative: a distance of 40 becomes -40 there and stays 40 at
    // a left one.
    rect.SetAnchoredPosition({rect.AnchorMin().x > 0.5f ? -place.x : place.x, place.y});
}
