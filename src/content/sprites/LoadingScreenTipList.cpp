/*
 * Puts loading tips in the order of showing, by one of two rules depending on whether the endgame
 * mode is enabled. Both sorts are stable, so ties keep their listed order.
 */
#include "content/sprites/LoadingScreenTipList.h"

#include "base/Sort.h"
#include "engine/types/TypeBuilder.h"
#include "liveops/daily/CompetitiveEndgameModeManager.h"

#include <tuple>

void LoadingScreenTipList::Describe(engine::TypeBuilder<LoadingScreenTipList>& type)
{
    type.Field("m_tips", &LoadingScreenTipList::m_tips);
}

void LoadingScreenTipList::Sort()
{
    if (CompetitiveEndgameModeManager::IsEnabled())
    {
        base::StableSort(m_tips, [](const LoadingScreenTip& a, const LoadingScreenTip& b) {
            return a.m_forceForZQ1E && !b.m_forceForZQ1E;
        });
        return;
    }
    // False sorts before true, so forced tips lead within an unlock stage: (3, false, 5) comes
    // before (3, true, −1).
    const auto order = [](const LoadingScreenTip& tip) {
        return std::tuple(tip.m_unlockStage, tip.m_forceOnStage == -1, tip.m_forceOnStage, tip.m_tipNumber);
    };
    base::StableSort(m_tips, [&](const LoadingScreenTip& a, const LoadingScreenTip& b) { return order(a) < order(b); });
}
