/*
 * Draws the boss's health on one of two bars. The public setters store the value, the side or the
 * active flag first and then call UpdateBars, which reads all three. It sets the front bar at
 * once; after a loss, a routine lets the backing bar catch up slowly.
 */
#include "ui/hud/BossHealthUI.h"

#include "engine/animation/Animator.h"
#include "engine/controls/Images.h"
#include "engine/maths/Numbers.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

#include <utility>

void BossHealthUI::BossHealthBar::Describe(engine::TypeBuilder<BossHealthBar>& type)
{
    type.Field("BaseNode", &BossHealthBar::BaseNode)
        .Field("Bar", &BossHealthBar::Bar)
        .Field("BackingBar", &BossHealthBar::BackingBar)
        .Field("Animator", &BossHealthBar::Animator);
}

void BossHealthUI::Describe(engine::TypeBuilder<BossHealthUI>& type)
{
    type.Field("m_leftBar", &BossHealthUI::m_leftBar)
        .Field("m_rightBar", &BossHealthUI::m_rightBar)
        .Field("m_barUpdateDuration", &BossHealthUI::m_barUpdateDuration)
        .Field("m_barFlashDuration", &BossHealthUI::m_barFlashDuration);
}

void BossHealthUI::Activate()
{
    activated = true;
    m_currentValue = 1.0f;
    UpdateBars(false);
}

void BossHealthUI::SetHealth(float share)
{
    const float before = std::exchange(m_currentValue, share);
    UpdateBars(share < before);
}

void BossHealthUI::SetSide(bool left)
{
    m_left = left;
    UpdateBars(false);
}

void BossHealthUI::UpdateBars(bool animate)
{
    const BossHealthBar& shown = m_left ? m_leftBar : m_rightBar;
    for (const BossHealthBar* bar : {&m_leftBar, &m_rightBar})
    {
        if (!bar->BaseNode)
            continue;
        bar->BaseNode->SetActive(activated && bar == &shown);
        bar->Bar->SetFillAmount(m_currentValue);
        // The hidden bar is kept up to date as well, so a change of side shows the right value
        // straight away.
        if (bar != &shown || !animate || !activated)
            bar->BackingBar->SetFillAmount(m_currentValue);
    }
    if (!animate || !activated || !shown.BaseNode)
        return;
    // A second hit replaces the routine of the first. The new one starts from wherever the backing
    // bar stands, so the trail does not jump.
    StopRoutine(m_barUpdateCoroutine);
    m_barUpdateCoroutine = StartRoutine(FollowHit(shown.BackingBar, shown.Animator));
}

// The references are taken by value, so the routine holds its own copies and stays with the bar it
// started on.
engine::Routine BossHealthUI::FollowHit(engine::Ref<engine::SpriteImage> backing,
                                        engine::Ref<engine::Animator> animator)
{
    animator->SetBool("GetHit", true);
    const float from = backing->FillAmount();
    for (float passed = 0.0f; passed < m_barUpdateDuration; passed += engine::Time::Delta())
    {
        // Going from 1.0 to 0.6 in 0.5 seconds, the backing bar stands at 0.8 after 0.25.
        backing->SetFillAmount(engine::Lerp(from, m_currentValue, passed / m_barUpdateDuration));
        co_await engine::NextFrame();
    }
    backing->SetFillAmount(m_currentValue);
    // The flash is counted from the hit, so the time already spent is taken off; with both
    // durations at 0.5 nothing is left to wait.
    co_await engine::Seconds(m_barFlashDuration - m_barUpdateDuration);
    animator->SetBool("GetHit", false);
}
