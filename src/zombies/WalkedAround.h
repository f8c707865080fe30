#pragma once

#include "engine/objects/Component.h"

#include <vector>

/// On what stops nobody, but has no room for a body inside, like crates, lamps, and each of the dead while it lies or
/// eats: those that cross it are shown beside it, by ElbowRoom.
class WalkedAround final : public engine::Component
{
    ENGINE_TYPE(WalkedAround, engine::Component)

public:
    /// Those that are there now.
    static const std::vector<engine::Ref<WalkedAround>>& All() { return s_all; }

    /// From its middle to that of a body beside it, in metres.
    float Room() const { return m_room; }

protected:
    void OnEnable() override { s_all.emplace_back(this); }
    void OnDisable() override { std::erase(s_all, this); }

private:
    float m_room = 0.6f;

    static inline std::vector<engine::Ref<WalkedAround>> s_all;
};
