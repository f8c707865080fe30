#pragma once

#include "engine/objects/Component.h"

namespace engine
{
class Camera;
class RectTransform;
} // namespace engine

/// Lays the chapters' maps in a row, however many there are, and shows them while the story map is the screen. The
/// camera sees a width of 1, so that the land stays under the finger that drags it.
class StoryMapView : public engine::Component
{
    ENGINE_TYPE(StoryMapView, engine::Component)

protected:
    void OnCreate() override;
    void OnLateUpdate() override;

private:
    engine::Ref<engine::Camera> m_camera;
    engine::Ref<engine::RectTransform> m_chapters; // their parent; it becomes as wide as the camera's way is long
    float m_chapterDistance = 1400.0f;             // units from the middle of one to that of the next
    float m_outlook = 100.0f;                      // units past the last chapter, to see where its road leads
    float m_landHeight = 750.0f;                   // units; a screen that is higher sees less of the width
};
