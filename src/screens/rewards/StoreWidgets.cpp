/*
 * Runs the countdown on offer buttons and finds places within a store section by index or id.
 * OfferTimerButton leaves the offer itself to derived classes and calls their hooks in order:
 * first whether to show, then the reward image, then the time left, which later updates keep
 * current.
 */
#include "screens/rewards/StoreWidgets.h"

#include "engine/types/TypeBuilder.h"
#include "online/GameClock.h"
#include "text/LocaliseTextExtensions.h"

#include <algorithm>

void OfferTimerButton::Describe(engine::TypeBuilder<OfferTimerButton>& type)
{
    type.Field("m_timerText", &OfferTimerButton::m_timerText)
        .Method("OnButtonClicked", &OfferTimerButton::OnButtonClicked);
}

bool OfferTimerButton::TryShowButton()
{
    if (!IsOfferActive() || ShouldHide())
    {
        GetObject()->SetActive(false);
        return false;
    }
    InitRewardImage();
    UpdateTimer();
    return true;
}

void OfferTimerButton::UpdateTimer()
{
    const int left = TimeRemaining();
    LocaliseTextExtensions::SetText(m_timerText, Utils::ClockSign + Utils::GetTimeString(static_cast<float>(left)));
    // This is also what shows the button, since TryShowButton itself only hides it. At 0 seconds
    // it goes away.
    GetObject()->SetActive(left > 0);
}

void ScrollingStoreSubsection::Describe(engine::TypeBuilder<ScrollingStoreSubsection>& type)
{
    type.Field("m_rect", &ScrollingStoreSubsection::m_rect).Field("m_id", &ScrollingStoreSubsection::m_id);
}

void ScrollingStoreSection::Describe(engine::TypeBuilder<ScrollingStoreSection>& type)
{
    type.Field("m_rect", &ScrollingStoreSection::m_rect).Field("m_subsections", &ScrollingStoreSection::m_subsections);
}

engine::RectTransform* ScrollingStoreSection::GetSubsection(int index) const
{
    return index >= 0 && index < std::ssize(m_subsections) ? m_subsections[static_cast<size_t>(index)]->Rect()
                                                           : nullptr;
}

// The first match wins. The result can go straight into GetSubsection, which turns −1 into null.
int ScrollingStoreSection::IndexOfSubsection(std::string_view id) const
{
    const auto found = std::ranges::find(m_subsections, id, [](const auto& subsection) { return subsection->Id(); });
    return found != m_subsections.end() ? static_cast<int>(found - m_subsections.begin()) : -1;
}
