#pragma once

#include "engine/Engine.h"

#include <string>

class PlayerProfile;

/// Lets the game begin with a run instead of the menus: along the level that was asked for, and for whoever has won
/// none yet along the first.
class StraightIntoRun final : public engine::EngineModule
{
public:
    /// Empty: none was asked for. One that does not exist is a base::Error.
    explicit StraightIntoRun(std::string level);

    void ReadInput() override;

private:
    void ChooseLevel(PlayerProfile& profile) const;

    std::string m_level;
    bool m_done = false;
};
