/*
 * Passes loading progress on to every registered bar. Bars join and leave as they are enabled and
 * disabled, and calls that move them get through only between ShowLoadingBar(true) and
 * ShowLoadingBar(false). Calls made while hidden are dropped, not kept for later.
 */
#include "ui/loading/LoadingBarContext.h"

#include "engine/objects/Objects.h"
#include "ui/loading/LoadingBarInstance.h"

#include <algorithm>

LoadingBarContext::LoadingBarContext()
{
    // A bar that was enabled before this context existed could not register itself, so it is
    // looked up here.
    if (auto* bar = engine::FindComponent<LoadingBarInstance>())
        RegisterLoadingBar(*bar);
}

void LoadingBarContext::RegisterLoadingBar(LoadingBarInstance& bar)
{
    // A bar can arrive both from the constructor and from its own OnEnable; listed twice, it would
    // get every call twice.
    if (std::find(m_instances.begin(), m_instances.end(), &bar) == m_instances.end())
        m_instances.emplace_back(&bar);
}

void LoadingBarContext::UnregisterLoadingBar(const LoadingBarInstance& bar)
{
    std::erase(m_instances, &bar);
}

LoadingBarInstance* LoadingBarContext::FirstNonNullInstance() const
{
    for (const auto& instance : m_instances)
        if (instance)
            return instance.get();
    return nullptr;
}

void LoadingBarContext::ShowLoadingBar(bool show)
{
    m_showLoadingBar = show;
    // Showing only opens the way and drops references to bars that are gone. A bar becomes visible
    // with its next SetProgress or TweenToProgress.
    if (show)
        std::erase_if(m_instances, [](const auto& instance) { return !instance; });
    else
        for (const auto& instance : m_instances)
            if (instance)
                instance->Hide();
}

template <typename Call>
void LoadingBarContext::Tell(const Call& call) const
{
    // A reference can become empty after the last clearing, so each is tested again.
    if (m_showLoadingBar)
        for (const auto& instance : m_instances)
            if (instance)
                call(*instance);
}

void LoadingBarContext::SetAvailableRange(float range, bool relativeToRemaining)
{
    Tell([&](LoadingBarInstance& bar) { bar.SetAvailableRange(range, relativeToRemaining); });
}

void LoadingBarContext::SetProgress(float progress, const std::string& textKey)
{
    Tell([&](LoadingBarInstance& bar) { bar.SetProgress(progress, textKey); });
}

void LoadingBarContext::SetText(const std::string& textKey)
{
    Tell([&](LoadingBarInstance& bar) { bar.SetText(textKey); });
}

void LoadingBarContext::TweenToProgress(float progressDestination, float overTime, const std::string& textKey)
{
    Tell([&](LoadingBarInstance& bar) { bar.TweenToProgress(progressDestination, overTime, textKey); });
}
