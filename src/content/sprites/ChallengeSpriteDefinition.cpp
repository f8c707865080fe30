/*
 * Looks up the icon entry of a challenge by linear search, either by action and description key or
 * by key alone. Both searches return a pointer into m_definitions, which holds only until that
 * list changes.
 */
#include "content/sprites/ChallengeSpriteDefinition.h"

#include "engine/controls/Sprite.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

using engine::TypeBuilder;

void ChallengeSprite::Describe(TypeBuilder<ChallengeSprite>& type)
{
    type.Field("m_challengeAction", &ChallengeSprite::m_challengeAction)
        .Field("m_stringKey", &ChallengeSprite::m_stringKey)
        .Field("m_challengeSprite", &ChallengeSprite::m_challengeSprite);
}

void ChallengeSpriteDefinition::Describe(TypeBuilder<ChallengeSpriteDefinition>& type)
{
    type.Field("m_definitions", &ChallengeSpriteDefinition::m_definitions);
}

const ChallengeSprite* ChallengeSpriteDefinition::FindByChallenge(const ChallengeDefinition& challenge) const
{
    // The first match wins, so order matters: a KILL entry with an empty key, placed before a KILL
    // entry with a key, hides the second one.
    const auto found = std::ranges::find_if(m_definitions, [&](const ChallengeSprite& icon) {
        return icon.m_challengeAction == challenge.m_action &&
               (icon.m_stringKey.empty() || icon.m_stringKey == challenge.m_stringKey);
    });
    return found != m_definitions.end() ? &*found : nullptr;
}

const ChallengeSprite* ChallengeSpriteDefinition::FindByKey(std::string_view stringKey) const
{
    // The action plays no part here.
    const auto found = std::ranges::find(m_definitions, stringKey, &ChallengeSprite::m_stringKey);
    return found != m_definitions.end() ? &*found : nullptr;
}
