/*
 * Moves a scroll view over time until a chosen item reaches the wanted place in it. ScrollTo()
 * replaces the running routine with a new Scroll(), which works out its start and end once and
 * then writes a position every frame through SetPosition(). Only the axis in m_scrollDirection
 * moves.
 */
#include "ui/layout/AutoScrollController.h"

#include "core/log/Log2.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "ui/layout/ScrollRectEx.h"

void AutoScrollController::Describe(engine::TypeBuilder<AutoScrollController>& type)
{
    type.Field("m_scrollRect", &AutoScrollController::m_scrollRect)
        .Field("m_scrollContent", &AutoScrollController::m_scrollContent)
        .Field("m_scrollDirection", &AutoScrollController::m_scrollDirection)
        .Field("m_scrollCurve", &AutoScrollController::m_scrollCurve)
        .Field("m_scrollTime", &AutoScrollController::m_scrollTime)
        .Field("m_anchorOffset", &AutoScrollController::m_anchorOffset);
}

void AutoScrollController::ScrollTo(const engine::RectTransform& target)
{
    // Two routines at once would both write the position and pull the view to and fro.
    CleanUpScrollCoroutiene();
    m_currentScroll = StartRoutine(Scroll(&target));
}

void AutoScrollController::CleanUpScrollCoroutiene()
{
    StopRoutine(m_currentScroll);
}

engine::Routine AutoScrollController::Scroll(engine::Ref<const engine::RectTransform> target)
{
    if (!m_scrollRect || !m_scrollContent)
    {
        Log2::LogMisc(LogLevel::Error, m_scrollRect ? "Cannot auto scroll - Scroll Content is null."
                                                    : "Cannot auto scroll - ScrollView is null.");
        co_return;
    }
    constexpr auto Middle = ScrollRectEx::TargetAlignment::Middle;
    const engine::Vector2 there = ScrollRectEx::GetNormalisedPositionToTarget(*m_scrollRect, *target->GetObject(),
                                                                              Middle, Middle, m_anchorOffset);
    const bool sideways = m_scrollDirection == ScrollDirection::Horizontal;
    const float start = sideways ? m_scrollRect->HorizontalPosition() : m_scrollRect->VerticalPosition();
    // Fixed for the whole scroll, so an item that moves meanwhile is not followed.
    const float end = sideways ? there.x : there.y;
    for (float timer = 0.0f; timer < m_scrollTime;)
    {
        timer += engine::Time::Delta();
        // From 1.0 to 0.2, a curve value of 0.5 gives 0.6.
        SetPosition(start + m_scrollCurve.Evaluate(timer / m_scrollTime) * (end - start));
        co_await engine::NextFrame();
    }
    // Lands exactly on the end even if the curve does not finish at 1. With a scroll time of 0 the
    // loop is skipped and this is the whole move.
    SetPosition(end);
}

void AutoScrollController::SetPosition(float share) const
{
    if (m_scrollDirection == ScrollDirection::Horizontal)
        m_scrollRect->SetHorizontalPosition(share);
    else
        m_scrollRect->SetVerticalPosition(share);
}
