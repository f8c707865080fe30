#pragma once

#include "engine/objects/Ref.h"

#include <string>
#include <vector>

class LoadingBarInstance;

/// The loading bar, wherever the scenes show one. Whoever loads moves it here, and can leave the rest of its way to
/// what loads next:
///
///     bar.ShowLoadingBar(true);
///     bar.SetAvailableRange(0.5f, true); // this part fills half of what is left
///     bar.TweenToProgress(1.0f, 0.5f, "LOADING_UI");
///
/// While the bar is hidden, nothing else reaches it.
class LoadingBarContext
{
public:
    LoadingBarContext();

    void RegisterLoadingBar(LoadingBarInstance& bar);
    void UnregisterLoadingBar(const LoadingBarInstance& bar);
    LoadingBarInstance* FirstNonNullInstance() const;

    void ShowLoadingBar(bool show);

    /// What follows fills this share of the bar, or of what is left of it.
    void SetAvailableRange(float range, bool relativeToRemaining);
    /// From 0 to 1 of the available range, with the key of a text or nothing.
    void SetProgress(float progress, const std::string& textKey);
    void SetText(const std::string& textKey);
    void TweenToProgress(float progressDestination, float overTime, const std::string& textKey);

private:
    template <typename Call>
    void Tell(const Call& call) const;

    std::vector<engine::Ref<LoadingBarInstance>> m_instances; // in the order in which they came
    bool m_showLoadingBar = false;
};
