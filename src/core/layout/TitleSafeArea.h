#pragma once

#include "engine/objects/Component.h"

namespace engine
{
class RectTransform;
} // namespace engine

namespace Brenzo::Core
{

/// Keeps a control out of the screen's notches and rounded corners: it covers the safe part of its parent, which fills
/// the screen. While this is switched off, it covers all of the parent.
class TitleSafeArea : public engine::Component
{
    ENGINE_TYPE(TitleSafeArea, engine::Component)

public:
    /// What lies outside the safe area, in shares of the screen's width and height.
    struct Edges
    {
        float LeftOffset = 0.0f;
        float RightOffset = 0.0f;
        float TopOffset = 0.0f;
        float BottomOffset = 0.0f;

        bool IsEqual(const Edges& other) const;
    };
    static Edges GetCurrentBounds();

    /// Whether there is anything to keep out of.
    bool HaveSafeArea() const { return m_haveSafeArea; }
    /// For whoever knows that the screen has changed.
    void ForceRefresh();

    /// Lays a control exactly over its parent.
    static void CoverParent(engine::RectTransform& rect);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    bool m_haveSafeArea = false;
};

} // namespace Brenzo::Core
