#pragma once

#include "engine/objects/Component.h"

/// A train is heard for as long as it is there.
class TrainAudioComponent : public engine::Component
{
    ENGINE_TYPE_PLAIN(TrainAudioComponent, engine::Component)

protected:
    void OnEnable() override;
    void OnDisable() override;
};
