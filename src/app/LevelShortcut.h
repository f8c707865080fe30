#pragma once

#include "engine/Engine.h"

#include <string>

/// For `--level`: lets the game begin with a run along that level instead of the menus, also one that the story does
/// not have.
class LevelShortcut final : public engine::EngineModule
{
public:
    /// A level or a companion that is not there is an error. Without a companion's name the player runs alone.
    LevelShortcut(std::string level, std::string companion);

    void ReadInput() override;

private:
    std::string m_level;
    std::string m_companion;
    bool m_done = false;
};
