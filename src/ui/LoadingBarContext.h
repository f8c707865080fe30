#pragma once

#include "base/StandIn.h"

#include <string>

/// The loading bar, wherever it is shown. Whoever loads moves it. It is shown nowhere yet.
STAND_IN class LoadingBarContext
{
public:
    void ShowLoadingBar(bool show) { m_showLoadingBar = show; }
    bool IsLoadingBarShown() const { return m_showLoadingBar; }
    /// What follows fills so much of the bar, or of what is left of it.
    void SetAvailableRange(float, bool) {}
    /// 0 to 1, with a text's key or nothing.
    void SetProgress(float, const std::string&) {}
    void SetText(const std::string&) {}
    void TweenToProgress(float, float, const std::string&) {}

private:
    bool m_showLoadingBar = false;
};
