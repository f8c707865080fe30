/*
 * Places the chapters side by side once, at creation, and sizes their parent to match. After that,
 * each late update decides whether the map's camera draws at all and how much height it sees, so a
 * change of screen or of aspect takes effect by itself.
 */
#include "screens/story/StoryMapView.h"

#include "engine/controls/RectTransform.h"
#include "engine/picture/Camera.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "screens/story/MapCameraScroller.h"
#include "screens/story/StageSelectScreen.h"
#include "ui/UICamera.h"
#include "ui/UIManager.h"

#include <algorithm>

void StoryMapView::Describe(engine::TypeBuilder<StoryMapView>& type)
{
    type.Field("m_camera", &StoryMapView::m_camera)
        .Field("m_chapters", &StoryMapView::m_chapters)
        .Field("m_chapterDistance", &StoryMapView::m_chapterDistance)
        .Field("m_landHeight", &StoryMapView::m_landHeight);
}

void StoryMapView::OnCreate()
{
    float next = 0.0f;
    for (const engine::SceneObject* chapter : m_chapters->GetObject()->Children())
    {
        chapter->GetComponent<engine::RectTransform>()->SetPositionX(next);
        next += m_chapterDistance;
    }
    // The loop has stepped one distance too far, so that is taken back: three chapters stand at 0,
    // 1400 and 2800, and the width is 4200 - 1400 + 100 = 2900.
    m_chapters->SetSize(engine::Axis::Horizontal, next - m_chapterDistance + m_outlook);
}

void StoryMapView::OnLateUpdate()
{
    const UIManager& ui = *GameContext::Instance()->UIManager;
    const UICamera* screens = ui.UICameraComponent();
    m_camera->SetEnabled(dynamic_cast<StageSelectScreen*>(ui.CurrentScreen()) && (!screens || screens->ShowsScreens()));
    // A width of 1 needs a height of 1 / aspect. The land's height caps that, so a tall screen
    // doesn't see past its edges. The orthographic size is half of the height.
    const float height = std::min(1.0f / m_camera->Aspect(), m_landHeight / MapCameraScroller::UnitsPerMetre);
    m_camera->SetOrthographicSize(height / 2);
}
