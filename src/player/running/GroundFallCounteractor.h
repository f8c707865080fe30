#pragma once

#include "engine/objects/Component.h"

#include <string_view>

/// Keeps the player above the first ground of the level, where the backend asks for it.
class GroundFallCounteractor : public engine::Component
{
    ENGINE_TYPE_PLAIN(GroundFallCounteractor, engine::Component)

public:
    static constexpr std::string_view ConfigKey = "EnableGroundFallHelper"; // here "1", for GroundFallHelper "true"

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    bool m_isEnabled = false;
};
