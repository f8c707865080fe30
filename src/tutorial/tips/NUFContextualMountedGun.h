#pragma once

#include "tutorial/tips/NUFContextualRunTip.h"

/// Points at the first gun that the player can take a stand at, on the road to it.
class NUFContextualMountedGun : public NUFContextualRunTip
{
    ENGINE_TYPE(NUFContextualMountedGun, NUFContextualRunTip)

public:
    NUFContextualMountedGun();

    void OnPhaseChangeEnd(std::string_view phase, bool isBooting, std::string_view newScene) override;

private:
    bool IsOnStage() const;
    engine::Routine Explain();
    engine::Routine Pulse(engine::Ref<SceneObject> pointer);

    int m_mountedGunStageIndex = 4;         // of the story, from 0
    float m_instructionsDistance = 1434.0f; // along the road, where they show
    float m_maxXDistanceFromMountedGun = 20.0f;
    float m_instructionsDuration = 4.0f; // seconds of the pointer's pulse that are over when it shows
};
