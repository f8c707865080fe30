#pragma once

#include "content/challenges/ChallengeDefinition.h"
#include "engine/assets/Asset.h"
#include "engine/objects/Ref.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine
{
class Sprite;
}

struct ChallengeSprite
{
    ENGINE_RECORD(ChallengeSprite)

    ChallengeDefinition::ChallengeAction m_challengeAction = ChallengeDefinition::ChallengeAction::KILL;
    std::string m_stringKey; // only for challenges with this description; empty: for all with the action
    engine::Ref<engine::Sprite> m_challengeSprite;
};

/// The icons of challenges, by what the player has to do.
class ChallengeSpriteDefinition : public engine::DataAsset
{
    ENGINE_TYPE(ChallengeSpriteDefinition, engine::DataAsset)

public:
    /// The first that fits; none when there is no icon for it.
    const ChallengeSprite* FindByChallenge(const ChallengeDefinition& challenge) const;
    const ChallengeSprite* FindByKey(std::string_view stringKey) const;

    std::vector<ChallengeSprite> m_definitions;
};
