/*
 * Declares the row for one chapter challenge: Init gives it the challenge, and the later calls
 * change only how its progress looks.
 */
#pragma once

#include "engine/objects/Component.h"

#include <vector>

namespace engine
{
class Animator;
class Graphic;
class SpriteImage;
} // namespace engine
class ChallengeDefinition;

/// A challenge of a whole chapter, and how much of it is left.
class ChapterChallengeItemUI : public engine::Component
{
    ENGINE_TYPE(ChapterChallengeItemUI, engine::Component)

public:
    /// Without a challenge the row is hidden.
    void Init(const ChallengeDefinition* challenge, int progress);
    // Call only after Init with a challenge. Fractions move the bar, while the number left changes
    // in whole steps.
    void RefreshProgress(float progress) const;
    void SetAnimating(bool animating) const;
    void OnComplete() const;

    engine::SceneObject* CompletedImage() const { return m_completedImage.get(); }
    // Null before Init and while Init has hidden the row.
    const ChallengeDefinition* Challenge() const { return m_challenge; }

private:
    engine::Ref<engine::Animator> m_animator;
    std::vector<engine::Ref<engine::Graphic>> m_challengeDescText;
    engine::Ref<engine::SceneObject> m_challengeCompleteImage;
    engine::Ref<engine::SceneObject> m_challengeIncompleteNode;
    engine::Ref<engine::SceneObject> m_challengeCompleteNode;
    engine::Ref<engine::Graphic> m_progressText;
    engine::Ref<engine::SpriteImage> m_progressImage;
    engine::Ref<engine::SceneObject> m_progressRoundel;
    engine::Ref<engine::SceneObject> m_completedImage;

    // Held as a plain pointer and not deleted here, so the definition must outlive its use by the
    // row.
    const ChallengeDefinition* m_challenge = nullptr;
};
