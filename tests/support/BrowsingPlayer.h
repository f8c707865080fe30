#pragma once

#include "support/LoyalPlayer.h"

#include <vector>

/// A new player who wants to see what there is: after each run they look at every tab, every card that answers and the
/// page behind it, and only then go on with the story. Where a lesson points at something they do as they are told.
class BrowsingPlayer : public LoyalPlayer
{
public:
    using LoyalPlayer::LoyalPlayer;

protected:
    engine::SceneObject* WhatToPress() override;
    void Press(engine::SceneObject& control) override;

private:
    bool IsNew(const engine::SceneObject& control) const;
    /// On the page on top, also further down its list.
    engine::SceneObject* NextCard() const;

    std::vector<engine::Ref<engine::SceneObject>> m_seen; // a run puts new ones in their place
    bool m_isBehindCard = false;
};
