/*
 * Draws random clip numbers without repeats from a list that is refilled when it runs empty.
 */
#include "weapons/abilities/SpecialAttackVariants.h"

#include "game/GameContext.h"
#include "player/running/PlayerAnimation.h"
#include "utils/collections/ListUtils.h"

void SpecialAttackVariants::ChooseForArms(int animationCount)
{
    if (animationCount != LeaveAlone)
        GameContext::Instance()->PlayerAnimation->SetParameter(PlayerAnimation::PARAM_SPECIAL_ATTACK_INDEX,
                                                               GetAnimationIndex(animationCount));
}

int SpecialAttackVariants::GetAnimationIndex(int animationCount)
{
    // The last clip is left out of a refill: with a count of 3, a first round drawn as 1, 2, 0 is
    // followed by a choice between 1 and 2.
    if (m_animationOptions.empty())
        for (int i = 0; i < animationCount; ++i)
            if (i != m_lastAnimation)
                m_animationOptions.push_back(i);
    m_lastAnimation = ListUtils::RandomItem(m_animationOptions); // the first, where there is no other
    std::erase(m_animationOptions, m_lastAnimation);
    return m_lastAnimation;
}
