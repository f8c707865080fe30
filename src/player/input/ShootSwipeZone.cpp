/*
 * Follows the fingers that land in the zone until it is clear what each means, and passes that to
 * the input handler: a swipe as the strength of a throw, a tap or a hold as an attack. TouchInput
 * judges the gesture, while OnUpdate feeds it the touches and forgets a finger that lifts or
 * leaves. OnStart has to come first, as it turns the limits from inches into the pixels that
 * TouchInput compares.
 */
#include "player/input/ShootSwipeZone.h"

#include "core/application/ScreenUtils.h"
#include "engine/controls/Canvas.h"
#include "engine/controls/RectTransform.h"
#include "engine/maths/Numbers.h"
#include "engine/types/TypeBuilder.h"
#include "game/RunState.h"
#include "player/input/PlayerInput.h"

#include <algorithm>

using engine::TouchPhase;
using GestureType = TouchInput::GestureType;

void ShootSwipeZone::Describe(engine::TypeBuilder<ShootSwipeZone>& type)
{
    type.Field("m_inputHandler", &ShootSwipeZone::m_inputHandler)
        .Field("m_minSwipeLength", &ShootSwipeZone::m_minSwipeLength)
        .Field("m_maxSwipeLength", &ShootSwipeZone::m_maxSwipeLength)
        .Field("m_maxSwipeTime", &ShootSwipeZone::m_maxSwipeTime)
        .Field("m_minHoldTime", &ShootSwipeZone::m_minHoldTime)
        .Field("m_maxHoldLength", &ShootSwipeZone::m_maxHoldLength)
        .ExecutionOrder(-100); // shots fall in the same frame
}

void ShootSwipeZone::OnStart()
{
    // At 160 pixels to the inch, the shortest swipe of 0.4 inches is 64 pixels and the 0.1 inches
    // of a hold are 16.
    const float density = Brenzo::Core::ScreenUtils::DPI();
    m_minSwipePixels = density * m_minSwipeLength;
    m_maxHoldPixels = density * m_maxHoldLength;
}

void ShootSwipeZone::OnUpdate()
{
    if (!m_inputHandler->SwipeControls)
        return;
    if (Utils::IsRunPaused())
        return m_trackedTouches.clear(); // they belong to the menu now
    const auto& zone = *GetComponent<engine::RectTransform>();
    for (const engine::Touch& touch : engine::Input::Touches())
    {
        const auto point = engine::Canvas::PointIn(zone, touch.position);
        const bool inside = point && zone.GetRect().Contains(*point);
        if (inside && touch.phase == TouchPhase::Began)
        {
            if (touch.isMouse) // PlayerInput lets it shoot all over the screen
                continue;
            m_trackedTouches.emplace_back(
                touch, TouchInput::Limits{m_minSwipePixels, m_maxHoldPixels, m_minHoldTime, m_maxSwipeTime});
            continue;
        }
        // Just fingers that began inside are in the list, so one that slides in from elsewhere is
        // passed over.
        const auto tracked = std::ranges::find(m_trackedTouches, touch.finger, &TouchInput::GetFingerID);
        if (tracked == m_trackedTouches.end())
            continue;
        // A finger that leaves is settled by its last known gesture, without another Update: a
        // swipe that runs out of the zone still throws.
        if (!inside || tracked->Update(touch))
            Process(*tracked, touch.phase);
        // Has to follow Process, which still reads the entry. The loop runs over the touches, so
        // erasing here does not disturb it.
        if (!inside || touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled)
            m_trackedTouches.erase(tracked);
    }
}

void ShootSwipeZone::Process(const TouchInput& touch, TouchPhase phase)
{
    switch (touch.GetGesture())
    {
    case GestureType::SWIPE:
    {
        const float inches = touch.GetSwipeLength() / Brenzo::Core::ScreenUtils::DPI();
        // 0 for the shortest swipe, 1 from m_maxSwipeLength beyond it: with 0.4 and 1.75, a swipe
        // of 1.275 inches gives 0.875 / 1.75 = 0.5.
        m_inputHandler->OnSwipe(engine::Clamp01((inches - m_minSwipeLength) / m_maxSwipeLength));
        break;
    }
    case GestureType::TAP:
        m_inputHandler->OnAttackTapped();
        break;
    case GestureType::HOLD:
        ProcessHold(phase);
        break;
    case GestureType::UNKNOWN:
        break;
    }
}

void ShootSwipeZone::ProcessHold(TouchPhase phase)
{
    if (phase == TouchPhase::Ended || phase == TouchPhase::Cancelled)
        m_inputHandler->OnAttackReleased();
    else
        m_inputHandler->OnAttackHeld();
}
