#pragma once

#include "engine/animation/Animator.h"
#include "engine/controls/Graphic.h"
#include "engine/controls/Images.h"

/// The player's rank in an event, on the button that leads to all ranks.
struct LeaderboardDisplay
{
    ENGINE_RECORD(LeaderboardDisplay)

    engine::Ref<engine::Animator> m_animator;
    engine::Ref<engine::SceneObject> m_scoreNode;
    engine::Ref<engine::Graphic> m_bestJourneyText;
    engine::Ref<engine::Graphic> m_rankText;
    engine::Ref<engine::SpriteImage> m_tierIcon;
    engine::Ref<engine::SceneObject> m_errorNode; // in place of the score
    engine::Ref<engine::Graphic> m_errorText;
};
