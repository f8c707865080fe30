/*
 * Tests whether a control is in view once it has come to rest, and runs its animator accordingly.
 */
#include "ui/widgets/animation/UIAnimatorDisabler.h"

#include "engine/animation/Animator.h"
#include "game/GameContext.h"
#include "ui/UIManager.h"

void UIAnimatorDisabler::OnCreate()
{
    m_animator = GetComponent<engine::Animator>();
    m_rectTransform = GetComponent<engine::RectTransform>();
    // The view is taken once, here; later camera movement is not followed.
    if (const engine::Camera* camera = GameContext::Instance()->UIManager->UIPopupCamera())
        m_planes.emplace(camera->View().WorldToClip());
    if (!m_animator || !m_planes)
        SetEnabled(false);
}

void UIAnimatorDisabler::OnUpdate()
{
    constexpr float LeastMoveSquared = 1e-10f;
    const engine::Vector3 position = Transform().Position();
    // While the control moves, the animator keeps its last setting. The first still frame clears
    // the flag and tests once.
    if ((position - m_position).LengthSquared() >= LeastMoveSquared)
        m_dirty = true;
    else if (std::exchange(m_dirty, false))
    {
        const engine::Vector2 size = m_rectTransform->SizeDelta();
        m_animator->SetEnabled(m_planes->Sees(engine::Bounds{position, {size.x / 4, size.y / 4, 0.5f}}));
    }
    m_position = position;
}
