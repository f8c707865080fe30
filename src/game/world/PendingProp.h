#pragma once

#include "engine/objects/Component.h"
#include "game/world/PendingTile.h"

#include <memory>

/// The record from which a prop was put up, for whoever lays out a level.
class PendingProp : public engine::Component
{
    ENGINE_TYPE_PLAIN(PendingProp, engine::Component)

public:
    std::unique_ptr<PendingPropData> m_data = std::make_unique<PendingPropData>();
};

/// Likewise, on the object below which the props of a group hang.
class PendingPropGroup : public engine::Component
{
    ENGINE_TYPE_PLAIN(PendingPropGroup, engine::Component)

public:
    PendingPropGroupData m_data;
};
