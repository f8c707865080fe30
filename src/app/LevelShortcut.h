#pragma once

#include "engine/Engine.h"

#include <string>

/// For `--level`: lets the game begin with a run along that level instead of the menus, also one that the story does
/// not have.
class LevelShortcut final : public engine::EngineModule
{
public:
    /// A level that is not there is an error.
    explicit LevelShortcut(std::string level);

    void ReadInput() override;

private:
    std::string m_level;
    bool m_done = false;
};
