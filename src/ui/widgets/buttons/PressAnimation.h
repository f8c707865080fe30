#pragma once

#include "engine/animation/Animator.h"

#include <utility>

/// Tells a button's animator of a finger: "Down", and "Up" only after that.
class PressAnimation
{
public:
    void Down(engine::Animator* animator)
    {
        m_pointerDown = true;
        if (animator)
            animator->SetTrigger("Down");
    }
    void Up(engine::Animator* animator)
    {
        if (std::exchange(m_pointerDown, false) && animator)
            animator->SetTrigger("Up");
    }

private:
    bool m_pointerDown = false;
};
