#pragma once

#include "game/pools/PoolGameObjectBehaviour.h"

#include <string>
#include <vector>

namespace engine
{
class ClipPlayer;
}

/// A prop that moves when something triggers it. Until then it rests on the first frame, or idles.
class AnimatedProp : public PoolGameObjectBehaviour
{
    ENGINE_TYPE(AnimatedProp, PoolGameObjectBehaviour)

public:
    void OnActivated() override;
    void OnDeactivated() override;
    void Trigger();
    /// The sound events that its clips play.
    const std::vector<std::string>& RequiredSFX() const { return m_requiredSFX; }

private:
    void PlayFromStart(float speed) const;

    engine::Ref<engine::ClipPlayer> m_animation;
    std::string m_animationName; // of the clip that is triggered
    std::string m_idleAnim;
    std::vector<std::string> m_requiredSFX;
};
