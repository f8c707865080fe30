#pragma once

#include "engine/controls/ScrollView.h"

#include <array>

/// Beside a scroll view: switches off the items of a long list that nobody can see.
class DisableContentOutsideView : public engine::Component
{
    ENGINE_TYPE(DisableContentOutsideView, engine::Component)

public:
    engine::RectTransform* Content() const { return m_scrollRect->Content(); }
    engine::RectTransform& Viewport() const;
    bool CheckX() const { return m_scrollRect->ScrollsHorizontally(); }
    bool CheckY() const { return m_scrollRect->ScrollsVertically(); }

protected:
    void OnCreate() override { m_scrollRect = GetComponent<engine::ScrollView>(); }
    void OnUpdate() override;

private:
    void SwitchCanvases() const;
    void SwitchObjects(const engine::SceneObject& parent, int levels) const;
    bool IsOutside(const engine::RectTransform& item, engine::Axis axis) const;

    engine::Ref<engine::ScrollView> m_scrollRect;
    engine::Ref<engine::RectTransform> m_viewPortOverride; // a larger one leaves keys a next item to go to
    bool m_useCanvasMode = false;                          // switches the items' canvases, not their objects
    int m_childDepth = 1;                                  // levels of objects below the content
    std::array<engine::Vector3, 4> m_viewportCorners;
};
