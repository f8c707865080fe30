#pragma once

#include "zombies/ZombieTrigger.h"

#include <vector>

/// On a fence along its Z: the dead push over the bays that they walk into, and go on across the rails. Until the first
/// one falls the whole fence is shown, which is cheaper; then its loose double, whose bays are nodes named "bay0" and
/// so on.
class TrampledFence final : public ZombieTrigger
{
    ENGINE_TYPE(TrampledFence, ZombieTrigger)

protected:
    void OnEnable() override;
    void OnUpdate() override;

private:
    struct Bay
    {
        engine::Ref<engine::SceneObject> node;
        bool hasFallen = false;
    };

    void Show(bool whole) const;
    void PushBayAt(float along, float side);
    engine::Routine Fall(engine::SceneObject& bay, float side);
    float AngleToGround(const engine::SceneObject& bay, float side) const;

    engine::Ref<engine::SceneObject> m_whole;
    engine::Ref<engine::SceneObject> m_loose;
    float m_bayLength = 2.5f; // metres
    std::vector<Bay> m_bays;
};
