#pragma once

#include "engine/Engine.h"

/// When the system asks the game to end, or its terminal goes away, it saves and ends as if the player had quit.
class EndSignals final : public engine::EngineModule
{
public:
    EndSignals();

    void ReadInput() override;
};
