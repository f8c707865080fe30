#pragma once

#include "engine/objects/Component.h"

namespace engine
{
class TextLabel;
}

/// Tells how long the game took to start.
class DebugBootTimeText : public engine::Component
{
    ENGINE_TYPE(DebugBootTimeText, engine::Component)

protected:
    void OnEnable() override;

private:
    engine::Ref<engine::TextLabel> m_bootTimeElapsed;
    engine::Ref<engine::TextLabel> m_systemBootTime; // from the program's first line to the game's
};
