#pragma once

#include "engine/objects/Component.h"

namespace engine
{
class Graphic;
}

/// Keeps the screen dark until all who covered it are ready, then fades in.
class IntroFade : public engine::Component
{
    ENGINE_TYPE(IntroFade, engine::Component)

public:
    void CoverScreen();
    void RemoveScreenCover();

private:
    void SetFade(float opacity) const;
    engine::Routine FadeIn();

    engine::Ref<engine::Graphic> m_introFade;
    float m_fadeDuration = 1.0f; // seconds
    int m_counter = 0;           // of those who cover it
    engine::RoutineHandle m_fadingIn;
};
