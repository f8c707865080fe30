#pragma once

namespace engine
{

/// What the picture may cost. Each setting can be changed singly.
struct PictureQuality
{
    int samples = 4;       // 4 smooths the edges of things, 1 leaves them as they are
    bool finishing = true; // a pass over the whole picture: bloom and all screen effects
    bool bloom = true;     // needs finishing
    bool fogBanks = true;  // drifting over the ground
    int shadowSize = 2048; // pixels of the sun's shadow map across; 0: no shadows
    bool softShadows = true;
    float shadowDistance = 54.0f; // metres
    float lodBias = 1.0f;         // above 1, things keep their finer forms for longer
    int finestLod = 0;            // finer levels of detail are never drawn

    static constexpr PictureQuality Lowest() { return {1, false, false, false, 1024, false, 36.0f, 0.7f, 0}; }
};

} // namespace engine
