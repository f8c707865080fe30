#pragma once

#include "engine/Engine.h"

#include <string_view>

/// For `--scene MenuDebug`: the game begins with the developers' menu, and their tools lie over all that follows. With
/// a level to run along it begins there.
class DeveloperMenu final : public engine::EngineModule
{
public:
    static constexpr std::string_view Scene = "MenuDebug";

    explicit DeveloperMenu(bool beginsWithLevel) : m_beginsWithLevel(beginsWithLevel) {}

    void ReadInput() override;

private:
    bool m_beginsWithLevel;
    bool m_done = false;
};
