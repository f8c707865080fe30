#pragma once

#include "engine/maths/Geometry.h"

#include <set>
#include <string>
#include <vector>

class SmartText;

/// The texts that a player sees now, and what is wrong with them: one line for each fault.
class ShownTexts
{
public:
    ShownTexts();

    /// Each with the way to it.
    std::vector<std::string> All() const;
    /// With letters in this part of the screen, in pixels.
    std::set<const SmartText*> In(const engine::Rect& part) const;

    /// Text keys, and gaps like "{0}" that were not filled.
    std::vector<std::string> Keys() const;
    /// Those, and what is cut short, broken within a word, outside its box or the screen, at the wrong side for those
    /// who read from right to left, or on top of another text.
    std::vector<std::string> Faults() const;

private:
    struct Shown
    {
        const SmartText* text;
        std::vector<engine::Rect> letters; // pixels; those that no mask hides
    };

    std::vector<Shown> m_texts;
};
