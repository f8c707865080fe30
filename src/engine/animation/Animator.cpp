/*
 * Plays a controller by stepping its layers of states and blending their clips into one pose. The
 * changing part, states and parameters, lives in an AnimatorRun, which Run makes when first needed
 * and drops when the controller is gone. Advance steps all layers, clears used triggers, writes
 * the pose, and only then calls events and behaviours, as these may change or destroy the
 * animator.
 */
#include "engine/animation/Animator.h"

#include "engine/animation/AnimatorRun.h"
#include "engine/log/Log.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

#include <cmath>

namespace engine
{

Animator::Animator() = default;
Animator::~Animator() = default;

void Animator::Describe(TypeBuilder<Animator>& type)
{
    type.Field("m_controller", &Animator::m_controller)
        .Field("m_speed", &Animator::m_speed)
        .Field("m_unscaledTime", &Animator::m_unscaledTime)
        .Method("SetTrigger", &Animator::SetTriggerNamed)
        .Method("ResetTrigger", &Animator::ResetTriggerNamed)
        .Method("Play", &Animator::PlayNamed);
}

AnimatorRun* Animator::Run() const
{
    const AnimatorController* controller = m_controller.get();
    if (!controller)
        m_run = nullptr;
    else if (!m_run)
        m_run = std::make_shared<AnimatorRun>(*controller);
    return m_run.get();
}

void Animator::SetController(AnimatorController* controller)
{
    if (m_controller == controller)
        return;
    m_controller = controller;
    // The next Run makes a new one. An Advance still under way holds the old run, notices the
    // difference and makes no more behaviour calls.
    m_run = nullptr;
}

// Empty references are left out, so an index here may differ from the one in the controller's
// list.
std::vector<AnimationClip*> Animator::Clips() const
{
    std::vector<AnimationClip*> clips;
    if (const AnimatorController* controller = m_controller.get())
        for (const Ref<AnimationClip>& clip : controller->Clips())
            if (clip)
                clips.push_back(clip.get());
    return clips;
}

bool Animator::HasParameter(NameHash name) const
{
    AnimatorRun* run = Run();
    return run && run->FindValue(name);
}

namespace
{

template <typename T>
T ValueOf(AnimatorRun* run, NameHash name)
{
    const T* value = run ? run->Find<T>(name) : nullptr;
    return value ? *value : T();
}

template <typename T>
void SetValue(AnimatorRun* run, NameHash name, T to)
{
    if (T* value = run ? run->Find<T>(name) : nullptr)
        *value = to;
}

} // namespace

bool Animator::GetBool(NameHash name) const
{
    return ValueOf<bool>(Run(), name);
}
int Animator::GetInt(NameHash name) const
{
    return ValueOf<int>(Run(), name);
}
float Animator::GetFloat(NameHash name) const
{
    return ValueOf<float>(Run(), name);
}
void Animator::SetBool(NameHash name, bool value)
{
    SetValue(Run(), name, value);
}
void Animator::SetInt(NameHash name, int value)
{
    SetValue(Run(), name, value);
}
void Animator::SetFloat(NameHash name, float value)
{
    SetValue(Run(), name, value);
}
void Animator::SetTrigger(NameHash name)
{
    SetValue(Run(), name, AnimatorController::Trigger{true});
}
void Animator::ResetTrigger(NameHash name)
{
    SetValue(Run(), name, AnimatorController::Trigger{false});
}

// Writes all four kinds, of which only the parameter's own takes effect. 0.5 sets a bool or
// trigger and makes an int 1; 0.4 clears them and makes it 0.
void Animator::DriveParameter(NameHash name, float value)
{
    AnimatorRun* run = Run();
    SetValue(run, name, value);
    SetValue(run, name, static_cast<int>(std::lround(value)));
    SetValue(run, name, value >= 0.5f);
    SetValue(run, name, AnimatorController::Trigger{value >= 0.5f});
}

AnimatorState Animator::CurrentState(int layer) const
{
    // Without a controller the count is 0, so Run is not dereferenced when it is null.
    return layer >= 0 && layer < LayerCount() ? Run()->Layers()[static_cast<size_t>(layer)].Current() : AnimatorState();
}

bool Animator::Play(NameHash state, float normalisedTime)
{
    if (AnimatorRun* run = Run())
        for (StateMachine& layer : run->Layers())
            if (layer.Play(state, normalisedTime))
                return true;
    return false;
}

void Animator::Reset()
{
    // Asks m_run first, so that no run is made just to be reset; Run then drops it if the
    // controller is gone.
    if (m_run && Run())
        m_run->Reset();
}

int Animator::LayerCount() const
{
    AnimatorRun* run = Run();
    return run ? static_cast<int>(run->Layers().size()) : 0;
}

void Animator::SetLayerWeight(int layer, float weight)
{
    // LayerCount has called Run, so m_run exists whenever the index passes.
    if (layer >= 0 && layer < LayerCount())
        m_run->Layers()[static_cast<size_t>(layer)].SetWeight(weight);
}

float Animator::FrameTime() const
{
    return m_unscaledTime ? Time::UnscaledDelta() : Time::Delta();
}

void Animator::Advance(float seconds)
{
    if (!Run())
        return;
    // Callbacks may reset the animator or take its controller away.
    const std::shared_ptr<AnimatorRun> run = m_run;
    // A reset keeps the same run, so comparing pointers would miss it; the count shows it.
    const int resets = run->Resets();

    AnimatorCalls calls;
    std::vector<ClipShare> pose;
    for (StateMachine& layer : run->Layers())
    {
        layer.Advance(seconds * m_speed, calls);
        // Layers append in rising order, which keeps each one's clips together, as Blend needs.
        layer.AppendPose(*GetObject(), m_targets, pose);
    }
    // Cleared after the loop, so that a trigger used by one layer is still set for those after it.
    run->ResetTriggers(calls.usedTriggers);
    WritePose(pose);
    CallEvents(calls.events);
    for (const AnimatorCalls::ToBehaviour& call : calls.behaviours)
    {
        // Asked before each call, since the events or the call before may have ended this run. The
        // remaining calls belong to states that no longer hold.
        if (IsDestroyed() || m_run != run || run->Resets() != resets)
            return;
        try
        {
            (call.behaviour->*call.callback)(*this, call.state);
        }
        catch (...)
        {
            Log::CurrentException(Path());
        }
    }
}

void Animator::Rest()
{
    // Keeping the state also keeps the pose: the targets are not put back.
    if (m_keepState)
        return;
    Reset();
    m_targets.Release();
}

} // namespace engine
