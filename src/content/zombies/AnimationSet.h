#pragma once

#include "engine/types/Type.h"

#include <string>
#include <vector>

/// Animations of one kind, by name. One of them is drawn each time.
class AnimationSet
{
    ENGINE_RECORD(AnimationSet)

public:
    // Empty, with a line in the log, when there is none.
    const std::string& GetAnimation() const;
    const std::string& GetAnimation(int index) const;
    int Length() const { return static_cast<int>(m_animations.size()); }

    /// Any of the names.
    static const std::string& Pick(const std::vector<std::string>& names);

    std::string m_id;
    std::vector<std::string> m_animations;
    bool m_noRepeats = false; // each comes once before any comes again

private:
    mutable std::vector<std::string> m_discardedAnimations; // used up, by all zombies together
};
