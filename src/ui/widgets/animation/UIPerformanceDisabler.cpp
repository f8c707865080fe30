/*
 * Stops a list of animators while certain popups are open, on devices of low enough quality. It
 * listens to the popup events only while enabled, and both handlers end in Run.
 */
#include "ui/widgets/animation/UIPerformanceDisabler.h"

#include "engine/animation/Animator.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "graphics/quality/DeviceQualityManager.h"
#include "ui/UIManager.h"

#include <algorithm>

void UIPerformanceDisabler::Describe(engine::TypeBuilder<UIPerformanceDisabler>& type)
{
    type.Field("m_maximumQualitySetting", &UIPerformanceDisabler::m_maximumQualitySetting)
        .Field("m_popupsToDisableAnimatorsOn", &UIPerformanceDisabler::m_popupsToDisableAnimatorsOn)
        .Field("m_animators", &UIPerformanceDisabler::m_animators);
}

void UIPerformanceDisabler::OnEnable()
{
    const auto game = GameContext::Instance();
    const QualitySetting quality = game->DeviceQualityManager->DeviceQuality().CurrentQualitySetting();
    // A quality equal to the maximum still takes part. Above it, or with either list empty, the
    // component switches itself off before it listens to anything.
    if (quality > m_maximumQualitySetting || m_animators.empty() || m_popupsToDisableAnimatorsOn.empty())
        return SetEnabled(false);
    game->UIManager->OnPopupEnterEvent.Add(this, &UIPerformanceDisabler::OnPopupEnter);
    game->UIManager->OnFocusRegainedEvent.Add(this, &UIPerformanceDisabler::OnFocusRegained);
}

void UIPerformanceDisabler::OnDisable()
{
    // The context or its UI manager may be gone by now, and then there is nothing to unsubscribe
    // from.
    const auto game = GameContext::Instance();
    if (!game || !game->UIManager)
        return;
    game->UIManager->OnPopupEnterEvent.Remove(this, &UIPerformanceDisabler::OnPopupEnter);
    game->UIManager->OnFocusRegainedEvent.Remove(this, &UIPerformanceDisabler::OnFocusRegained);
}

void UIPerformanceDisabler::OnPopupEnter(std::string_view popupName)
{
    // The animators run unless the popup is listed, so a popup that is not listed starts them
    // again.
    Run(std::ranges::find(m_popupsToDisableAnimatorsOn, popupName) == m_popupsToDisableAnimatorsOn.end());
}

void UIPerformanceDisabler::OnFocusRegained(std::string_view)
{
    // Whichever name comes with the event, regained focus starts all the animators.
    Run(true);
}

void UIPerformanceDisabler::Run(bool run) const
{
    for (const auto& animator : m_animators)
        if (animator)
            animator->SetEnabled(run);
}
