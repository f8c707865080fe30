#pragma once

#include "engine/Engine.h"
#include "engine/input/InputScript.h"

#include <optional>
#include <string_view>

/// Plays written-down input, and ends the game when its time is over.
class ScriptedSession final : public engine::EngineModule
{
public:
    ScriptedSession(std::string_view script, std::optional<float> seconds) : m_input(script), m_seconds(seconds) {}

    void ReadInput() override;

private:
    engine::InputScript m_input;
    std::optional<float> m_seconds;
};
