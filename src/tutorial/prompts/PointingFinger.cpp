#include "tutorial/prompts/PointingFinger.h"

#include "engine/controls/RectTransform.h"
#include "engine/controls/ScreenBox.h"

#include <algorithm>

constexpr float HandBelowTip = 64.0f; // what has to show of it

void PointingFinger::OnLateUpdate()
{
    auto& place = *GetComponent<engine::RectTransform>();
    const engine::ScreenBox box(*GetObject());
    const float pixelsPerUnit = (box.opposite.y - box.corner.y) / place.Size().y;
    const float tip = box.Middle().y / pixelsPerUnit - place.AnchoredPosition().y; // where it would be
    place.SetPositionY(std::max(HandBelowTip - tip, 0.0f));
}
