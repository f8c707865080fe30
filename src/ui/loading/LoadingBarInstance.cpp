/*
 * Moves a slider and its caption for whatever is loading. Progress from 0 to 1 is mapped onto the
 * available part of the slider, so that several loading steps can share one bar. SetProgress and
 * TweenToProgress only differ in the tween they leave behind; OnUpdate works out the slider from
 * it in each frame. Set the range first and a progress straight after, because OnUpdate maps the
 * stored tween onto the new range.
 */
#include "ui/loading/LoadingBarInstance.h"

#include "engine/controls/Slider.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "text/Localisation.h"
#include "text/LocaliseText.h"
#include "ui/loading/LoadingBarContext.h"
#include "utils/collections/ListUtils.h"

#include <algorithm>

namespace
{

constexpr std::string_view CrossoverPostfix = "_WB";

// Takes a double because shares of time are computed in double.
float Clamp01(double value)
{
    return static_cast<float>(std::clamp(value, 0.0, 1.0));
}

bool IsCrossoverLevel()
{
    // Any missing link on the way to the level definition counts as an ordinary level.
    const auto game = GameContext::Instance();
    return game && game->WorldManager && game->WorldManager->m_levelDefinitionHeader &&
           game->WorldManager->m_levelDefinitionHeader->IsWraithbaneLevel();
}

} // namespace

void LoadingBarInstance::Describe(engine::TypeBuilder<LoadingBarInstance>& type)
{
    type.Field("m_slider", &LoadingBarInstance::m_slider)
        .Field("m_text", &LoadingBarInstance::m_text)
        .Field("m_sliderObjects", &LoadingBarInstance::m_sliderObjects);
}

void LoadingBarInstance::OnEnable()
{
    // An enabled bar stays out of sight until it is given progress.
    Hide();
    if (const auto game = GameContext::Instance(); game && game->LoadingBarContext)
        game->LoadingBarContext->RegisterLoadingBar(*this);
}

void LoadingBarInstance::OnDisable()
{
    // Exists is asked first, so that Instance is not called without a context.
    if (GameContext::Exists() && GameContext::Instance()->LoadingBarContext)
        GameContext::Instance()->LoadingBarContext->UnregisterLoadingBar(*this);
}

void LoadingBarInstance::Hide()
{
    ListUtils::SetActive(m_sliderObjects, false);
    if (m_text)
        m_text->GetObject()->SetActive(false);
}

float LoadingBarInstance::GetScaledProgressValue(float progress) const
{
    // In a range from 0.4 to 0.7, a progress of 0.5 puts the slider at 0.55.
    return m_currentMinValue + Clamp01(progress) * (m_currentMaxValue - m_currentMinValue);
}

float LoadingBarInstance::RescaleToClampedRange(float value) const
{
    const float range = m_currentMaxValue - m_currentMinValue;
    // The reverse of GetScaledProgressValue. An empty range, such as what remains of a full bar,
    // gives 0 instead of a division by 0.
    return range == 0.0f ? 0.0f : (value - m_currentMinValue) / range;
}

void LoadingBarInstance::SetAvailableRange(float range, bool relativeToRemaining)
{
    if (!m_slider)
        return;
    // With the slider at 0.4, a relative range of 0.5 takes half of the remaining 0.6 and runs
    // from 0.4 to 0.7. An absolute one runs from 0 to 0.5.
    m_currentMinValue = relativeToRemaining ? m_slider->Value() : 0.0f;
    m_currentMaxValue = relativeToRemaining ? m_currentMinValue + (1.0f - m_currentMinValue) * range : range;
}

void LoadingBarInstance::SetProgress(float progress, const std::string& textKey)
{
    SetText(textKey);
    if (!m_slider)
        return;
    ListUtils::SetActive(m_sliderObjects, true);
    m_slider->SetValue(GetScaledProgressValue(progress));
    // A tween that ends now has a share of 1 in OnUpdate, which then holds this value whatever
    // start was left from before.
    m_endTweenTime = engine::Time::Real();
    m_endTweenValue = Clamp01(progress);
}

void LoadingBarInstance::TweenToProgress(float progressDestination, float overTime, const std::string& textKey)
{
    SetText(textKey);
    if (!m_slider)
        return;
    if (!m_slider->ActiveAndEnabled())
        ListUtils::SetActive(m_sliderObjects, true);
    m_startTweenTime = engine::Time::Real();
    m_endTweenTime = m_startTweenTime + static_cast<double>(overTime);
    // Starts from where the slider stands, turned back into progress within the current range, so
    // that the bar does not jump.
    m_startTweenValue = RescaleToClampedRange(m_slider->Value());
    m_endTweenValue = Clamp01(progressDestination);
}

void LoadingBarInstance::OnUpdate()
{
    if (!m_slider)
        return;
    const double duration = m_endTweenTime - m_startTweenTime;
    // A tween from 0.2 to 1 over 2 seconds has a share of 0.25 after half a second, which is a
    // progress of 0.4. Without a duration it is at its end at once.
    const float share = duration > 0.0 ? Clamp01((engine::Time::Real() - m_startTweenTime) / duration) : 1.0f;
    const float progress = m_startTweenValue + (m_endTweenValue - m_startTweenValue) * share;
    m_slider->SetValue(GetScaledProgressValue(progress));
    OnProgressChange.Raise(m_slider->Value(), m_slider->MaxValue());
}

void LoadingBarInstance::SetText(const std::string& textKey)
{
    // An empty key leaves the caption as it is, so progress can change without a new text.
    if (!m_text || textKey.empty())
        return;
    const std::string crossoverKey = textKey + std::string(CrossoverPostfix);
    // On such a level LOADING_UI becomes LOADING_UI_WB, but only if that key exists; otherwise the
    // plain key is used.
    const bool crossover = IsCrossoverLevel() && Localisation::Instance()->KeyExists(crossoverKey);
    m_text->GetObject()->SetActive(true);
    m_text->SetKey(crossover ? crossoverKey : textKey);
}
