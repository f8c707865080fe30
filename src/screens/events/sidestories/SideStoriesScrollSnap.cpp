/*
 * Divides a scroll view's content into pages and brings it to rest on one of them after a drag, a
 * button, a call or free scrolling. Each late update finds the page nearest to the view, measures
 * the items again, and then either glides towards a target or checks whether the resting content
 * needs one. Two notions of the page run side by side: the one in view, which follows the
 * content's position, and the one last told, to which the list returns after its pages are laid
 * out again. The looks of the stories are worked out separately, in the normal update, from the
 * scroll position.
 */
#include "screens/events/sidestories/SideStoriesScrollSnap.h"

#include "base/Math.h"
#include "engine/controls/Canvas.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Selectable.h"
#include "engine/maths/Numbers.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "screens/events/sidestories/SideStoriesItemUI.h"

#include <algorithm>
#include <cmath>

namespace
{

// At 60 frames a second each frame covers 7.5 / 60 = 0.125 of what is left. A frame longer than
// about 0.13 seconds is clamped to the whole way and lands on the target.
constexpr float PageGlideRate = 7.5f; // per second: the share of the way that is left
constexpr float PageReached = 0.001f; // units
constexpr float PageAlmostReached = 10.0f;

void SetOpacity(const engine::SceneObject* object, float alpha)
{
    // Objects that are null or have no CanvasGroup are passed over, so fading is optional for each
    // of them.
    if (auto* group = object ? object->GetComponent<engine::CanvasGroup>() : nullptr)
        group->SetAlpha(alpha);
}

} // namespace

void SideStoriesScrollSnap::Describe(engine::TypeBuilder<SideStoriesScrollSnap>& type)
{
    type.Field("m_scrollDirection", &SideStoriesScrollSnap::m_scrollDirection)
        .Field("m_nextButton", &SideStoriesScrollSnap::m_nextButton)
        .Field("m_prevButton", &SideStoriesScrollSnap::m_prevButton)
        .Field("m_itemsVisibleAtOnce", &SideStoriesScrollSnap::m_itemsVisibleAtOnce)
        .Field("m_autoLayoutItems", &SideStoriesScrollSnap::m_autoLayoutItems)
        .Field("m_linkScrolrectScrollSensitivity", &SideStoriesScrollSnap::m_linkScrolrectScrollSensitivity)
        .Field("m_useFastSwipe", &SideStoriesScrollSnap::m_useFastSwipe)
        .Field("m_fastSwipeThreshold", &SideStoriesScrollSnap::m_fastSwipeThreshold)
        .Field("m_fastSwipeTarget", &SideStoriesScrollSnap::m_fastSwipeTarget)
        .Field("m_preferredWidth", &SideStoriesScrollSnap::m_preferredWidth)
        .Field("m_scaleStart", &SideStoriesScrollSnap::m_scaleStart)
        .Field("m_scaleEnd", &SideStoriesScrollSnap::m_scaleEnd)
        .Field("m_alphaStart", &SideStoriesScrollSnap::m_alphaStart)
        .Field("m_alphaEnd", &SideStoriesScrollSnap::m_alphaEnd)
        .Field("m_backingAlphaStart", &SideStoriesScrollSnap::m_backingAlphaStart)
        .Field("m_backingAlphaEnd", &SideStoriesScrollSnap::m_backingAlphaEnd)
        .Field("m_scaleDistance", &SideStoriesScrollSnap::m_scaleDistance)
        .Field("m_storybackings", &SideStoriesScrollSnap::m_storybackings)
        .Field("m_storylogos", &SideStoriesScrollSnap::m_storylogos)
        .Method("NextScreen", &SideStoriesScrollSnap::NextScreen)
        .Method("PreviousScreen", &SideStoriesScrollSnap::PreviousScreen)
        .Method("NextScreenCommand", &SideStoriesScrollSnap::NextScreenCommand)
        .Method("PrevScreenCommand", &SideStoriesScrollSnap::PrevScreenCommand);
}

void SideStoriesScrollSnap::OnCreate()
{
    m_scrollRect = GetComponent<engine::ScrollView>();
    UpdateListItemsSize();
    // Counts the items for the first time. The sizing above skips the items while that count is 0,
    // so they get their length in a later update, and the changed content is then measured again.
    UpdateListItemPositions();
    PageChanged(m_currentViewPage);
}

void SideStoriesScrollSnap::RefreshChildren(const Panels& panels)
{
    m_storyItems = panels;
    // UpdateCurrentPage only raises its event when the page differs from this one, and −1 differs
    // from every real page.
    m_currentViewPage = -1; // so that the new panel in the middle is told
    for (size_t page = 0; page < m_storyItems.size(); ++page)
    {
        if (page < m_storybackings.size())
            m_storybackings[page]->SetSprite(m_storyItems[page]->BackgroundSprite());
        if (page < m_storylogos.size())
            m_storylogos[page]->SetSprite(m_storyItems[page]->LogoSprite());
    }
}

engine::RectTransform& SideStoriesScrollSnap::Content() const
{
    return *m_scrollRect->Content();
}

float SideStoriesScrollSnap::ContentPosition() const
{
    return Along(Content().AnchoredPosition(), PagingAxis());
}

std::vector<engine::SceneObject*> SideStoriesScrollSnap::ActiveItems() const
{
    std::vector<engine::SceneObject*> items;
    // Children on their way to destruction may still hang here; counting them would add pages
    // without a story.
    for (engine::SceneObject* child : Content().GetObject()->Children())
        if (child->ActiveSelf() && !child->IsDying())
            items.push_back(child);
    return items;
}

SideStoriesItemUI* SideStoriesScrollSnap::PanelOf(int page) const
{
    // A page of −1 becomes a huge number here and so fails the same test as a page past the end.
    const auto place = static_cast<size_t>(page);
    return place < m_storyItems.size() ? m_storyItems[place].get() : nullptr;
}

// Where the pages are

void SideStoriesScrollSnap::UpdateListItemsSize()
{
    const float view = Along(m_scrollRect->Viewport().Size(), PagingAxis());
    // A view of 600 units showing 2 items gives pages of 300. The lower limit of 1 keeps a setting
    // of 0 from dividing by zero.
    m_itemSize = view / static_cast<float>(std::max(m_itemsVisibleAtOnce, 1));
    if (m_linkScrolrectScrollSensitivity)
        m_scrollRect->SetSensitivity(m_itemSize);
    // This runs every frame, so it stops early once the content's length already matches the
    // number of items.
    if (!m_autoLayoutItems || m_itemsCount <= 0 ||
        Along(Content().Size(), PagingAxis()) / static_cast<float>(m_itemsCount) == m_itemSize)
        return;
    for (engine::SceneObject* item : ActiveItems())
    {
        auto* size = item->GetComponent<engine::LayoutElement>();
        if (!size)
            size = item->AddComponent<engine::LayoutElement>();
        size->SetMinSize(IsHorizontal() ? engine::Vector2(m_itemSize, -1) : engine::Vector2(-1, m_itemSize));
    }
}

void SideStoriesScrollSnap::SetShare(float share)
{
    if (IsHorizontal())
        m_scrollRect->SetHorizontalPosition(share);
    else
        m_scrollRect->SetVerticalPosition(share);
}

void SideStoriesScrollSnap::UpdateListItemPositions()
{
    // Everything below moves the content to measure it, so it may only run when the size has
    // changed. Otherwise each frame would throw the view back to its starting page and end the
    // glide.
    if (Content().Size() == m_listContainerCachedSize)
        return;
    const auto items = static_cast<int>(ActiveItems().size());
    m_pageAnchorPositions.assign(static_cast<size_t>(items), 0.0f);
    // The last page is the one that still fills the view: 5 items with 2 visible make 4 pages.
    // Fewer items than fit still make 1 page, and none make 0.
    m_numPages = items > 0 ? std::max(items - m_itemsVisibleAtOnce + 1, 1) : 0;
    m_itemsCount = items;
    m_listContainerCachedSize = Content().Size();
    if (items > 0)
    {
        // Both ends are measured by scrolling there and reading the position. The first page lies
        // at share 0 when horizontal but at share 1 when vertical.
        SetShare(IsHorizontal() ? 0.0f : 1.0f);
        const float first = ContentPosition();
        SetShare(IsHorizontal() ? 1.0f : 0.0f);
        const float last = ContentPosition();
        m_listContainerMinPosition = std::min(first, last);
        m_listContainerMaxPosition = std::max(first, last);
        // Horizontal content moves towards negative positions as the pages advance. With the first
        // page at 0 and pages of 600, the anchors are 0, −600, −1200.
        for (size_t page = 0; page < m_pageAnchorPositions.size(); ++page)
            m_pageAnchorPositions[page] =
                first + (IsHorizontal() ? -1.0f : 1.0f) * m_itemSize * static_cast<float>(page);
        m_startingPage = std::clamp(m_startingPage, 0, m_numPages - 1);
        // A running glide aims at an anchor of the old layout, so it is dropped before the view is
        // put back on its page.
        m_lerp = false;
        ResetPage();
        // Raised only after the anchors and the page count are ready, because a listener may call
        // ChangePage straight away.
        OnPagesInitialized.Raise();
    }
    PageChanged(m_currentViewPage);
}

void SideStoriesScrollSnap::ResetPage()
{
    const float share = m_numPages > 1 ? static_cast<float>(m_startingPage) / static_cast<float>(m_numPages - 1) : 0.0f;
    // Page 1 of 4 is at share 1/3 when horizontal and 2/3 when vertical, where the share counts
    // from the far end. A single page uses 0 in both directions.
    SetShare(IsHorizontal() || m_numPages < 2 ? share : 1.0f - share);
}

void SideStoriesScrollSnap::UpdateCurrentPage()
{
    if (!PagesInitialized())
        return;
    // How far the content has moved from the first page, positive in both directions.
    const float way = IsHorizontal() ? m_listContainerMaxPosition - ContentPosition()
                                     : ContentPosition() - m_listContainerMinPosition;
    // Dragging past either end must not produce a page that does not exist. With pages of 600, an
    // offset of 700 is 1.17 pages and rounds to page 1.
    const float offset = std::clamp(way, 0.0f, m_listContainerMaxPosition - m_listContainerMinPosition);
    const int page = m_itemSize > 0.0f ? base::RoundToInt(offset / m_itemSize) : 0;
    if (std::clamp(page, 0, m_numPages - 1) == m_currentViewPage)
        return;
    m_currentViewPage = std::clamp(page, 0, m_numPages - 1);
    // A glide over several pages raises this for the pages it is seen passing, not just for the
    // last one.
    if (SideStoriesItemUI* panel = PanelOf(m_currentViewPage))
        OnCurrentSideStoryChange.Raise(*panel);
}

// Gliding

void SideStoriesScrollSnap::OnLateUpdate()
{
    // Uses the anchors and limits of the previous layout; a new layout made below is first seen
    // here in the next frame.
    UpdateCurrentPage();
    UpdateListItemsSize();
    UpdateListItemPositions();
    if (m_lerp)
        Glide();
    else if (!m_isDragged)
        SettleOnPage();
    if (m_isDragged)
        ++m_fastSwipeCounter;
    // Has to come last: SettleOnPage compares the next frame's position with this one to tell
    // whether the content has stopped.
    m_lastPosition = ContentPosition();
}

void SideStoriesScrollSnap::Glide()
{
    const float position = ContentPosition();
    // Unscaled time keeps the glide going at its own pace whatever the game's time scale is.
    float next = engine::Lerp(position, m_lerpTarget, engine::Clamp01(PageGlideRate * engine::Time::UnscaledDelta()));
    const float left = std::fabs(m_lerpTarget - next);
    // Covering a share of the rest each frame gets ever closer without quite arriving, so the last
    // bit is jumped and the glide ended.
    if (left < PageReached)
    {
        next = m_lerpTarget;
        m_lerp = false;
    }
    engine::Vector2 place = Content().AnchoredPosition();
    Along(place, PagingAxis()) = next;
    Content().SetAnchoredPosition(place);
    // Listeners hear the page near the end of the way, in each frame from 10 units on, so they
    // must cope with hearing the same page repeatedly.
    if (left < PageAlmostReached)
        PageChanged(m_currentViewPage);
}

/// Keys and the mouse wheel move the view by themselves, and may leave it between two pages.
void SideStoriesScrollSnap::SettleOnPage()
{
    const auto page = static_cast<size_t>(m_currentViewPage);
    // Waits until the content has stood still for a frame, so as not to fight a view that is still
    // moving. Positions within 0.001 of the anchor count as settled, which keeps this from
    // starting a glide every frame.
    if (page < m_pageAnchorPositions.size() && ContentPosition() == m_lastPosition &&
        std::fabs(m_pageAnchorPositions[page] - m_lastPosition) > PageReached)
        GlideTo(m_currentViewPage);
}

void SideStoriesScrollSnap::GlideTo(int page)
{
    if (page < 0 || page >= m_numPages)
        return;
    // The view's own momentum would otherwise go on moving the content against the glide.
    m_scrollRect->StopMovement();
    m_lerpTarget = m_pageAnchorPositions[static_cast<size_t>(page)];
    m_lerp = true;
}

void SideStoriesScrollSnap::PageChanged(int page)
{
    // The buttons go dead at the ends. Page −1, before any page is in view, leaves the previous
    // button dead too.
    if (m_nextButton)
        m_nextButton->SetInteractable(page < m_numPages - 1);
    if (m_prevButton)
        m_prevButton->SetInteractable(page > 0);
    onPageChange.Raise(page);
    // The event above is raised on every call, but the panel is refreshed only when the page is a
    // new one. Remembering it makes ResetPage return here after a new layout.
    if (page == m_startingPage || page < 0)
        return;
    m_startingPage = page;
    if (SideStoriesItemUI* panel = PanelOf(page))
        panel->RefreshUI();
}

// Going to a page

void SideStoriesScrollSnap::ChangePage(int page)
{
    if (page < 0 || page >= m_numPages)
        return;
    GlideTo(page);
    // Tells the new page at once, while CurrentPage follows only as the content passes the halfway
    // point.
    PageChanged(page);
}

void SideStoriesScrollSnap::ChangePageInstantly(int page)
{
    // Brings the page count and the anchors up to date first, as the page asked for may have been
    // added since the last frame.
    UpdateListItemsSize();
    UpdateListItemPositions();
    if (page < 0 || page >= m_numPages)
        return;
    // Used only for its target and for stopping the view; the glide it starts is cancelled at
    // once.
    GlideTo(page);
    m_lerp = false;
    engine::Vector2 place = Content().AnchoredPosition();
    Along(place, PagingAxis()) = m_lerpTarget;
    Content().SetAnchoredPosition(place);
    PageChanged(page);
}

void SideStoriesScrollSnap::NextScreen()
{
    UpdateListItemPositions();
    // Counts from the page in view, so a second press early in a glide from page 1 to 2 asks for
    // page 2 again.
    ChangePage(m_currentViewPage + 1);
}

void SideStoriesScrollSnap::PreviousScreen()
{
    UpdateListItemPositions();
    ChangePage(m_currentViewPage - 1);
}

void SideStoriesScrollSnap::NextScreenCommand()
{
    // Counts from where the drag began, because the drag itself may already have brought the next
    // page into view and a page would be skipped. From page 3 of 5 with 2 visible, it stops at
    // page 4.
    if (m_pageOnDragStart < m_numPages - 1)
        ChangePage(std::min(m_pageOnDragStart + m_itemsVisibleAtOnce, m_numPages - 1));
}

void SideStoriesScrollSnap::PrevScreenCommand()
{
    if (m_pageOnDragStart > 0)
        ChangePage(std::max(m_pageOnDragStart - m_itemsVisibleAtOnce, 0));
}

// Dragging

void SideStoriesScrollSnap::DragBegan(const engine::PointerEvent& event)
{
    m_isDragged = true;
    m_fastSwipeCounter = 0;
    m_positionOnDragStart = event.pressPosition;
    m_pageOnDragStart = m_currentViewPage;
}

void SideStoriesScrollSnap::Dragged(const engine::PointerEvent&)
{
    // The finger takes over from any glide still running.
    m_lerp = false;
}

void SideStoriesScrollSnap::DragEnded(const engine::PointerEvent& event)
{
    m_isDragged = false;
    const engine::Vector2 way = event.position - m_positionOnDragStart;
    // Screen pixels become canvas units, and a swipe to the left counts as forward. 300 pixels to
    // the left at a scale factor of 2 give 150, which is above the default threshold of 100.
    const float change = (IsHorizontal() ? -way.x : way.y) / engine::Canvas::Of(*GetObject())->ScaleFactor();
    // The nearest page is the fallback. A swipe that is fast and long enough replaces this target
    // below, and at either end, where there is no further page, it stays.
    GlideTo(m_currentViewPage);
    if (!m_useFastSwipe || m_fastSwipeCounter > m_fastSwipeTarget ||
        std::fabs(change) <= static_cast<float>(m_fastSwipeThreshold))
        return;
    if (change > 0.0f)
        NextScreenCommand();
    else
        PrevScreenCommand();
}

// How the stories look

void SideStoriesScrollSnap::UpdatePanelEffects() const
{
    // A preferred width of 0 would divide by zero below.
    if (m_storyItems.empty() || m_preferredWidth <= 0.0f)
        return;
    const float count = static_cast<float>(m_storyItems.size());
    // The middle of the view, counted in pages, where page 0 has its centre at 0.5. With 4 stories
    // and a width of 600, it runs from 0.5 to about 3.498.
    const float middle = 0.5f + m_scrollRect->HorizontalPosition() * (count - 1.0f - 1.0f / m_preferredWidth);
    for (size_t page = 0; page < m_storyItems.size(); ++page)
    {
        const float distance = std::fabs(middle - (static_cast<float>(page) + 0.5f));
        // 0 in the middle, 1 from m_scaleDistance pages on. A distance of 0 treats every story as
        // the one in the middle.
        const float aside = m_scaleDistance > 0.0f ? engine::Clamp01(distance / m_scaleDistance) : 0.0f;
        if (SideStoriesItemUI* panel = m_storyItems[page].get(); panel && !panel->GetObject()->Children().empty())
        {
            // Scaling goes to the panel's first child, so the panel itself, which is an item of
            // the list, keeps its own scale.
            engine::SceneObject& card = *panel->GetObject()->Children().front();
            const float scale = engine::Lerp(m_scaleStart, m_scaleEnd, aside);
            card.Transform().SetLocalScale({scale, scale, 1.0f});
            SetOpacity(&card, engine::Lerp(m_alphaStart, m_alphaEnd, aside));
            panel->MakeRoom(aside);
        }
        // Pictures and signs lie outside the panels and fade by the page's index, even when its
        // panel is gone.
        const float backing = engine::Lerp(m_backingAlphaStart, m_backingAlphaEnd, aside);
        if (page < m_storybackings.size())
            SetOpacity(m_storybackings[page]->GetObject(), backing);
        if (page < m_storylogos.size())
            SetOpacity(m_storylogos[page]->GetObject(), backing);
    }
}
