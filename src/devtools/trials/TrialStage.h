#pragma once

#include "content/bundles/BundledObject.h"

/// Behind a page of the menu: brings what is tried out into the world while the page is open. Runs have the bundle that
/// it lies in, the menus don't.
class TrialStage : public engine::Component
{
    ENGINE_TYPE(TrialStage, engine::Component)

public:
    /// Plays that event of the stage.
    void Ask(const std::string& event);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    engine::Routine Open();

    PrefabResource m_prefab; // with an AnimationEventRegistor
    engine::Ref<engine::SceneObject> m_stage;
};
