#pragma once

#include "engine/Engine.h"

#include <string>

/// Lets the game begin with a run along the level that was asked for, instead of the menus.
class StraightIntoRun final : public engine::EngineModule
{
public:
    /// Empty: none was asked for.
    explicit StraightIntoRun(std::string level) : m_level(std::move(level)) {}

    void ReadInput() override;

private:
    void ChooseRun() const;

    std::string m_level;
    bool m_done = false;
};
