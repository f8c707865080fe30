#pragma once

#include "engine/objects/Component.h"

/// Stretches a control over its parent.
class WindowSizer : public engine::Component
{
    ENGINE_TYPE_PLAIN(WindowSizer, engine::Component)

public:
    struct Edges
    {
        float left = 0.0f;
        float right = 0.0f;
        float top = 0.0f;
        float bottom = 0.0f;
    };

    bool HaveSafeArea() const { return m_haveSafeArea; }
    /// The shares of the parent to keep free: none.
    Edges GetCurrentBounds() const { return {}; }

    void Reset() const;
    void Refresh();
    /// Keeps shares of the parent free, and units beyond them.
    void AdjustRatio(const Edges& ratios, const Edges& offsets) const;
    void OnScreenResolutionChanged();
    void Enable() {}
    void Disable() {}

protected:
    void OnEnable() override { OnScreenResolutionChanged(); }
    void OnDisable() override { Reset(); }

private:
    bool m_haveSafeArea = false;
};
