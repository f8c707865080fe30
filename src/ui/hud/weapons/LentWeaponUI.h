#pragma once

#include "engine/maths/Colour.h"
#include "engine/objects/Component.h"

namespace engine
{
class SpriteImage;
}
class SmartText;

/// What is left of a tool that the player found: so many strokes, or seconds of use. Then their own weapons come back.
class LentWeaponUI : public engine::Component
{
    ENGINE_TYPE(LentWeaponUI, engine::Component)

protected:
    void OnUpdate() override;

private:
    engine::Ref<SmartText> m_count;
    engine::Ref<engine::SpriteImage> m_bar;
    engine::Colour m_colour;
    engine::Colour m_lowColour;
};
