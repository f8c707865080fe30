#pragma once

#include "engine/objects/Component.h"

namespace engine
{
class Animator;
}

/// Plays the animations of a mission's card at the press of buttons, for those who make them.
class MissionClipPreview : public engine::Component
{
    ENGINE_TYPE(MissionClipPreview, engine::Component)

public:
    void PlayNormalClip();
    void PlayVIPClip();
    void ResetClip();
    void NewCard();
    void MissionsComplete();

protected:
    void OnStart() override { StartRoutine(SetUp()); }

private:
    enum class ClipState
    {
        Waiting = 1,
        Normal,
        VIP,
    };

    engine::Routine SetUp();
    void Award(ClipState state);
    void SetClipState(ClipState state);

    engine::Ref<engine::Animator> scene_animator;
    engine::Ref<engine::Animator> card_item_animator;
};
