#pragma once

#include "engine/objects/Component.h"

#include <optional>

class GroundTile;

/// Belongs to a level's end and is there long before it. Most ends are laid straight before the player: until this one
/// is, a thing keeps as far aside of the player as it was placed from the middle of the road.
class MovesWithEnd final : public engine::Component
{
    ENGINE_TYPE(MovesWithEnd, engine::Component)

protected:
    void OnEnable() override;
    void OnLateUpdate() override;
    void OnDisable() override;

private:
    void OnGroundTileCreated(GroundTile& tile);
    void StandAsideOf(float middle);

    std::optional<float> m_aside; // of the middle; none once it stands where it belongs
};
