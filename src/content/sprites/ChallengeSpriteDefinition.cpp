#include "content/sprites/ChallengeSpriteDefinition.h"

#include "engine/controls/Sprite.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

using engine::TypeBuilder;

void ChallengeSprite::Describe(TypeBuilder<ChallengeSprite>& type)
{
    type.Field("m_challengeAction", &ChallengeSprite::m_challengeAction)
        .Field("m_challengeSprite", &ChallengeSprite::m_challengeSprite);
}

void ChallengeSpriteDefinition::Describe(TypeBuilder<ChallengeSpriteDefinition>& type)
{
    type.Field("m_definitions", &ChallengeSpriteDefinition::m_definitions);
}

const ChallengeSprite* ChallengeSpriteDefinition::FindByChallenge(const ChallengeDefinition& challenge) const
{
    const auto found = std::ranges::find(m_definitions, challenge.m_action, &ChallengeSprite::m_challengeAction);
    return found != m_definitions.end() ? &*found : nullptr;
}
