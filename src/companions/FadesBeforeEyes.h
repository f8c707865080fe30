#pragma once

#include "engine/objects/Component.h"

#include <vector>

namespace engine
{
class Renderer;
}

/// Whoever of the company runs within the player's arm's length is not seen there, so that the road is. On the
/// companion, which has its models below it.
class FadesBeforeEyes : public engine::Component
{
    ENGINE_TYPE_PLAIN(FadesBeforeEyes, engine::Component)

protected:
    void OnStart() override;
    void OnLateUpdate() override;

private:
    /// 1 when the player should see all of them.
    float ShareSeen() const;

    std::vector<engine::Ref<engine::Renderer>> m_models;
    float m_seen = 1.0f;
};
