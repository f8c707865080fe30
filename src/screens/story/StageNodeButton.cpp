/*
 * Turns the states and presses of a map stage's button into animator parameters. Lock, Unlock, the
 * star sequence and presses switch the animator on first, while RemoveLock and SetStageComplete
 * set their flags without waking it. A press is watched by a routine, so its end is noticed
 * wherever it happens, and selection and submission consult the map's scroller if there is one
 * above the button.
 */
#include "screens/story/StageNodeButton.h"

#include "engine/animation/Animator.h"
#include "engine/input/Input.h"
#include "engine/types/TypeBuilder.h"
#include "screens/story/MapCameraScroller.h"

#include <utility>

namespace
{

constexpr engine::NameHash DOWN_TRIGGER = "Down";
constexpr engine::NameHash UP_TRIGGER = "Up";
constexpr engine::NameHash DISABLE_TRIGGER = "Disabled";
constexpr engine::NameHash UNLOCK_TRIGGER = "Unlock";
constexpr engine::NameHash LOCK_PARAM = "Lock";
constexpr engine::NameHash DISTRIBUTE_STARS = "DistributeStars";
constexpr engine::NameHash STAGE_COMPLETE = "StageComplete";

} // namespace

void StageNodeButton::Describe(engine::TypeBuilder<StageNodeButton>& type)
{
    type.Field("m_animator", &StageNodeButton::m_animator);
}

engine::Animator& StageNodeButton::WakeAnimator() const
{
    m_animator->SetEnabled(true);
    return *m_animator;
}

void StageNodeButton::Lock() const
{
    WakeAnimator().SetBool(LOCK_PARAM, true);
    m_animator->SetTrigger(DISABLE_TRIGGER);
}

void StageNodeButton::Unlock() const
{
    WakeAnimator().SetBool(LOCK_PARAM, false);
    // An animator without this trigger gets only the cleared lock flag.
    if (m_animator->HasParameter(UNLOCK_TRIGGER))
        GetComponent<engine::Animator>()->SetTrigger(UNLOCK_TRIGGER);
}

void StageNodeButton::RemoveLock() const
{
    m_animator->SetBool(LOCK_PARAM, false);
}

void StageNodeButton::PlayStarSequence(int stars) const
{
    WakeAnimator().SetInt(DISTRIBUTE_STARS, stars);
}

void StageNodeButton::SetStageComplete(bool complete) const
{
    m_animator->SetBool(STAGE_COMPLETE, complete);
}

void StageNodeButton::PointerDown(const engine::PointerEvent&)
{
    m_pointerDownCoroutine = StartRoutine(TrackPress());
    WakeAnimator().SetTrigger(DOWN_TRIGGER);
}

engine::Routine StageNodeButton::TrackPress()
{
    // Touches are not told apart: a second finger still down keeps the routine waiting.
    while (!engine::Input::Touches().empty() || engine::Input::MouseButton(0))
        co_await engine::NextFrame();
    // Cleared first, so that PointerUp does not stop the routine that is calling it.
    m_pointerDownCoroutine = {};
    PointerUp({});
}

void StageNodeButton::PointerUp(const engine::PointerEvent&)
{
    // Ends the watch when the engine reports the release first; otherwise TrackPress would send a
    // second Up.
    StopRoutine(std::exchange(m_pointerDownCoroutine, {}));
    WakeAnimator().SetTrigger(UP_TRIGGER);
}

void StageNodeButton::Selected()
{
    Button::Selected();
    if (auto* scroller = GetObject()->GetComponentInParents<MapCameraScroller>())
        scroller->BringIntoView(*this);
}

void StageNodeButton::Submitted()
{
    const auto* scroller = GetObject()->GetComponentInParents<MapCameraScroller>();
    // The scroller can refuse a press; without one, the press goes straight through.
    if (!scroller || scroller->MayPress(*this))
        Button::Submitted();
}
