#include "utils/Definitions.h"

#include "content/StoryChaptersDefinition.h"
#include "content/challenges/ChallengeDefinition.h"
#include "engine/assets/Assets.h"
#include "utils/Constants.h"

using engine::Assets;

StoryChaptersDefinition* Utils::GetStoryChaptersDefinition()
{
    return Assets::Load<StoryChaptersDefinition>(Constants::DefinitionsAssetBundle, "StoryChapters");
}

ChallengeDefinitions* Utils::GetChallengesDefinition()
{
    return Assets::Load<ChallengeDefinitions>(Constants::DefinitionsAssetBundle,
                                              "Assets/NotResources/Challenges/ChapterChallengeDefinitions.asset");
}
