#pragma once

#include <vector>

/// Chooses among the clips of a special attack: each once before any comes again, and never the same twice in a row.
class SpecialAttackVariants
{
public:
    static constexpr int LeaveAlone = -1;

    /// Tells the arms which of so many comes next.
    void ChooseForArms(int animationCount);
    int GetAnimationIndex(int animationCount);

private:
    std::vector<int> m_animationOptions; // left in this round
    int m_lastAnimation = -1;
};
