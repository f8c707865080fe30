#pragma once

#include "engine/objects/Component.h"
#include "text/ILanguageChangedHandler.h"

namespace engine
{
class SpriteImage;
}
class ChallengeDefinition;
class ChallengeRewardDefinition;
class SmartText;

/// A challenge before the run: what it asks and what it pays, or its star.
class StageDetailsChallengeUI : public engine::Component, public ILanguageChangedHandler
{
    ENGINE_TYPE(StageDetailsChallengeUI, engine::Component)

public:
    /// Without a challenge the row is hidden.
    void Init(const ChallengeDefinition* challenge, bool complete);
    void UpdateChallengeTextTranslation() const;
    int GetGoldRewardPerStage() const;

    void OnLanguageChanged() override { UpdateChallengeTextTranslation(); }

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    engine::Ref<SmartText> m_challengeText;
    engine::Ref<engine::SpriteImage> m_challengeIncompleteImage; // the challenge's icon
    engine::Ref<engine::SceneObject> m_challengeCompleteImage;
    engine::Ref<engine::SpriteImage> m_challengeProgressFill;
    engine::Ref<SmartText> m_goldReward; // its parent is its frame
    engine::Ref<ChallengeRewardDefinition> m_challengeDefinitions;

    const ChallengeDefinition* m_challengeDefinition = nullptr;
};
