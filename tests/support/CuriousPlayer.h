#pragma once

#include "support/NewPlayer.h"

#include <map>
#include <set>
#include <string>
#include <vector>

/// A new player who, at each lesson in the menus, first presses something else than it asks for: another control, back,
/// or beside everything. Then they do as they are told. On a page where they know that a lesson comes they press
/// something before it is there, too. Whoever begins again at the same place with the same memory tries what is new.
class CuriousPlayer : public NewPlayer
{
public:
    struct Memory
    {
        std::set<std::string> pages;                        // where lessons come
        std::map<std::string, std::set<std::string>> tried; // by lesson, like "Hub/Daily"
    };

    /// `haste` is how many frames a page is open before they press something.
    CuriousPlayer(SteppedGame& game, Device device, int haste, Memory& memory)
        : NewPlayer(game, device), m_haste(haste), m_memory(memory)
    {}

    void Play() override;
    /// All that they tried, in order.
    const std::vector<std::string>& Deeds() const { return m_deeds; }

protected:
    void Press(engine::SceneObject& control) override;

private:
    bool IsTooFast();
    /// False when nothing is left to try there.
    bool TrySomethingElse(const std::string& lesson, const engine::SceneObject* asked);

    int m_haste;
    Memory& m_memory;
    std::set<std::string> m_lessons; // at which they have tried something
    std::vector<std::string> m_deeds;
    std::string m_page;
    int m_framesOpen = 0;
};
