#pragma once

#include "engine/objects/Component.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine
{

/// Tells the game which events a bank of sounds answers to: its names are registered while it is enabled. Derived
/// classes may register them in their own way by overriding the callbacks.
class SoundEventList : public Component
{
    ENGINE_TYPE(SoundEventList, Component)

public:
    const std::vector<std::string>& EventNames() const { return m_eventNames; }
    void SetEventNames(std::vector<std::string> names) { m_eventNames = std::move(names); }

    /// The registered names, for all to read and change. The first entry is no event: a position of 0 means unknown.
    static std::vector<std::string>& Registered();
    static int PositionOf(std::string_view name);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    std::vector<std::string> m_eventNames;
};

} // namespace engine
