#include "tutorial/prompts/ControlPointer.h"

#include "engine/controls/Aim.h"
#include "engine/controls/Canvas.h"
#include "engine/controls/Layout.h"
#include "engine/controls/ScreenBox.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "tutorial/prompts/PointingFinger.h"

#include <algorithm>

using engine::Rect;
using engine::Vector2;

namespace
{

constexpr float PromptGap = 32.0f;    // between hole and prompt
constexpr float ScreenMargin = 32.0f; // that the prompt keeps
constexpr float CornerOfPrompt = 28.0f;

} // namespace

void ControlPointer::Describe(engine::TypeBuilder<ControlPointer>& type)
{
    type.Field("m_tag", &ControlPointer::m_tag)
        .Field("m_path", &ControlPointer::m_path)
        .Field("m_hole", &ControlPointer::m_hole)
        .Field("m_finger", &ControlPointer::m_finger)
        .Field("m_prompt", &ControlPointer::m_prompt)
        .Field("m_tip", &ControlPointer::m_tip)
        .Field("m_margin", &ControlPointer::m_margin)
        .Field("m_roomBelow", &ControlPointer::m_roomBelow);
}

void ControlPointer::OnEnable()
{
    m_control = nullptr;
    m_hole->GetObject()->SetActive(false);
    m_tip->SetActive(false);
}

engine::SceneObject* ControlPointer::FindControl() const
{
    const std::vector<engine::SceneObject*> candidates =
        m_path.empty() ? engine::FindAllByTag(m_tag) : engine::FindAllByPath(m_path);
    const auto shown = std::ranges::find_if(candidates, &engine::SceneObject::ActiveInHierarchy);
    return shown != candidates.end() ? *shown : nullptr;
}

void ControlPointer::OnLateUpdate()
{
    if (!m_control || !m_control->ActiveInHierarchy())
    {
        m_control = FindControl();
        if (m_control)
        {
            PlaceFinger();
            engine::LayoutQueue::LayoutNow(*m_prompt); // its place depends on the size of its words
        }
    }
    m_hole->GetObject()->SetActive(bool(m_control));
    m_tip->SetActive(bool(m_control));
    if (!m_control)
        return;
    const engine::ScreenBox box(*m_control);
    const engine::RectTransform& screen = *GetComponent<engine::RectTransform>();
    const auto corner = engine::Canvas::PointIn(screen, box.corner);
    const auto opposite = engine::Canvas::PointIn(screen, box.opposite);
    if (!corner || !opposite)
        return;
    const Rect hole{corner->x - m_margin, corner->y - m_margin, opposite->x - corner->x + 2.0f * m_margin,
                    opposite->y - corner->y + 2.0f * m_margin};
    m_hole->SetAnchoredPosition(hole.Centre());
    m_hole->SetSizeDelta(hole.Size());
    PlacePrompt(hole);
}

/// A control that also pulses by itself, at other times, says where a finger covers none of its words.
void ControlPointer::PlaceFinger() const
{
    const auto* own = m_control->GetComponentInChildren<PointingFinger>(engine::Inactive::Include);
    if (!own)
        return;
    const auto& place = *own->GetComponent<engine::RectTransform>();
    m_finger->SetAnchors(place.AnchorMin(), place.AnchorMax());
}

/// All in the space of the screen, whose middle is the origin.
void ControlPointer::PlacePrompt(const Rect& hole) const
{
    const Rect screen = GetComponent<engine::RectTransform>()->GetRect();
    const Vector2 size = m_prompt->Size();
    const Vector2 needed = size + Vector2(PromptGap, PromptGap);
    struct Side
    {
        Vector2 direction;
        float spare; // what is left of the room there
    };
    const Side sides[] = {{{1, 0}, screen.MaxX() - hole.MaxX() - needed.x},
                          {{-1, 0}, hole.x - screen.x - needed.x},
                          {{0, 1}, screen.MaxY() - hole.MaxY() - needed.y},
                          {{0, -1}, hole.y - screen.y - needed.y}};
    const Vector2 side = std::ranges::max_element(sides, {}, &Side::spare)->direction;

    const Vector2 reach = (hole.Size() + size) * 0.5f + Vector2(PromptGap, PromptGap);
    const Vector2 room = (screen.Size() - size) * 0.5f - Vector2(ScreenMargin, ScreenMargin);
    Vector2 place = hole.Centre() + Vector2(side.x * reach.x, side.y * reach.y);
    const float lowest = (size.y - screen.Size().y) * 0.5f + m_roomBelow;
    place = {std::clamp(place.x, -room.x, room.x), std::clamp(place.y, lowest, room.y)};
    m_prompt->SetAnchoredPosition(place);

    // On the edge towards the control, and as near to its middle as the corners allow.
    const Vector2 edge = size * 0.5f - Vector2(CornerOfPrompt, CornerOfPrompt);
    const Vector2 towards = hole.Centre() - place;
    m_tip->GetComponent<engine::RectTransform>()->SetAnchoredPosition(
        side.x != 0.0f ? Vector2(-side.x * size.x * 0.5f, std::clamp(towards.y, -edge.y, edge.y))
                       : Vector2(std::clamp(towards.x, -edge.x, edge.x), -side.y * size.y * 0.5f));
}
