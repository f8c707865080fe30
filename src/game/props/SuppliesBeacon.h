#pragma once

#include "engine/objects/Component.h"

namespace engine
{
class Light;
class Texture;
} // namespace engine

/// Shows where supplies lie: pictures that follow each other on a sheet which faces the player, and a light that blinks
/// with them.
class SuppliesBeacon : public engine::Component
{
    ENGINE_TYPE(SuppliesBeacon, engine::Component)

public:
    /// From the first picture on.
    void Init();

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void FaceCamera() const;
    void Flip();
    void ShowNextPicture();

    engine::Ref<engine::Texture> lightTexture; // all pictures, row by row from the top
    int picsPerX = 1;
    int picsPerY = 1;
    float framesPerFlip = 0.1f; // seconds
    bool flipLoop = true;
    bool flipOn = true;
    engine::Ref<engine::Light> beaconLight;
    bool lightOn = false;

    bool initialFlipOn = false;
    int m_nextPicture = 0;
    float lastFlip = 0.0f; // seconds of the level
};
