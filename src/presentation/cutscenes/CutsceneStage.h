#pragma once

#include "content/bundles/BundledObject.h"

/// For "weapons" that are not held: whoever takes one out finds this standing round them.
class CutsceneStage : public engine::Component
{
    ENGINE_TYPE(CutsceneStage, engine::Component)

protected:
    void OnCreate() override;
    void OnLateUpdate() override;
    void OnDisable() override;

private:
    PrefabResource m_stageResource;
    engine::Ref<engine::SceneObject> m_stage;
};
