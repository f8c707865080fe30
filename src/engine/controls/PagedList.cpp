/*
 * Makes a scroll view come to rest on whole pages, one for each active child of its content.
 * SetPage settles the number; JumpToPage then moves at once, while GlideToPage leaves the movement
 * to OnLateUpdate.
 */
#include "engine/controls/PagedList.h"

#include "base/Math.h"
#include "engine/maths/Numbers.h"
#include "engine/objects/SceneObject.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>
#include <cmath>

namespace engine
{

void PagedList::Describe(TypeBuilder<PagedList>& type)
{
    type.Field("onPageChanged", &PagedList::m_onPageChanged)
        .Field("glideSeconds", &PagedList::m_glideSeconds)
        .Method("NextPage", &PagedList::NextPage)
        .Method("PreviousPage", &PagedList::PreviousPage)
        .Method("GlideToPage", &PagedList::GlideToPage);
}

int PagedList::PageCount() const
{
    int pages = 0;
    if (Content())
        for (const SceneObject* child : Content()->GetObject()->Children())
            pages += child->ActiveSelf() && !child->IsDying();
    return pages;
}

// Of five pages, page 1 lies at 0.25, or at 0.75 vertically, where 1 is the top. A single page
// avoids the division by zero.
float PagedList::PositionOf(int page) const
{
    const float share = PageCount() > 1 ? static_cast<float>(page) / static_cast<float>(PageCount() - 1) : 0.0f;
    return ScrollsVertically() ? 1.0f - share : share;
}

// Without pages the number becomes 0. Listeners hear only of real changes, and m_page is already
// set by then.
void PagedList::SetPage(int page)
{
    page = std::clamp(page, 0, std::max(PageCount() - 1, 0));
    if (page == m_page)
        return;
    m_page = page;
    m_onPageChanged.Raise(page);
}

void PagedList::JumpToPage(int page)
{
    SetPage(page);
    m_gliding = false;
    if (ScrollsVertically())
        SetVerticalPosition(PositionOf(m_page));
    else
        SetHorizontalPosition(PositionOf(m_page));
}

void PagedList::GlideToPage(int page)
{
    SetPage(page);
    m_gliding = true;
    m_glideSpeed = 0.0f;
}

void PagedList::DragEnded(const PointerEvent& event)
{
    ScrollView::DragEnded(event);
    constexpr float Flick = 300.0f; // units per second that turn a page
    const float speed = ScrollsVertically() ? Velocity().y : -Velocity().x;
    const float position = ScrollsVertically() ? 1.0f - VerticalPosition() : HorizontalPosition();
    const float pages = static_cast<float>(std::max(PageCount() - 1, 1));
    const int nearest = base::RoundToInt(position * pages);
    // With five pages, position 0.3 rounds to page 1. If that is already the current page, a flick
    // of 400 still turns to page 2; SetPage holds the ends.
    GlideToPage(nearest != m_page ? nearest : m_page + (speed > Flick ? 1 : speed < -Flick ? -1 : 0));
    StopMovement();
}

void PagedList::OnLateUpdate()
{
    // A drag suspends the glide until DragEnded starts a new one.
    if (m_gliding && !IsDragged())
    {
        const float now = ScrollsVertically() ? VerticalPosition() : HorizontalPosition();
        const float goal = PositionOf(m_page);
        float next = SmoothDamp(now, goal, m_glideSpeed, m_glideSeconds / 2, 1e9f, Time::UnscaledDelta());
        // Damping only approaches the goal, so the last bit is jumped to end the glide.
        if (std::fabs(next - goal) < 0.001f)
        {
            next = goal;
            m_gliding = false;
        }
        if (ScrollsVertically())
            SetVerticalPosition(next);
        else
            SetHorizontalPosition(next);
    }
    ScrollView::OnLateUpdate();
}

} // namespace engine
