#pragma once

#include "engine/objects/Component.h"

#include <vector>

class Prize;

/// One of the ways in which a popup shows a prize.
class RewardDisplay : public engine::Component
{
    ENGINE_TYPE(RewardDisplay, engine::Component)

public:
    virtual void SetVisiblityState(bool active);
    virtual void SetPrize(const Prize&) {}
    virtual void Disable() {}
    virtual void OnFocusRegained() {}
    virtual void OnFocusLost() {}
    virtual void OnPopupExit() {}

private:
    std::vector<engine::Ref<engine::SceneObject>> m_visibilityNodes; // none: its own object
};
