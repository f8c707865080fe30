#pragma once

#include "engine/objects/Component.h"

#include <string_view>

/// A train is heard for as long as it is there.
class TrainAudioComponent : public engine::Component
{
    ENGINE_TYPE_PLAIN(TrainAudioComponent, engine::Component)

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    static constexpr std::string_view m_trainAudioID = "SFX/Environment/Train";
};
