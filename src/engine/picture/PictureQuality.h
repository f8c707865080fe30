#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine
{

/// What the picture may cost. Each setting can be changed singly.
struct PictureQuality
{
    int samples = 4;           // 4 smooths the edges of things, 1 leaves them as they are
    bool smoothsEdges = false; // of the finished picture, which several samples would do better
    bool finishing = true;     // a pass over the whole picture: bloom and all screen effects
    bool bloom = true;         // needs finishing
    bool fogBanks = true;      // drifting over the ground
    int shadowSize = 2048;     // pixels of the sun's shadow map across; 0: no shadows
    bool softShadows = true;
    bool lateShadows = false;     // shown one frame later, so that nothing waits for them to be drawn
    float shadowDistance = 54.0f; // metres
    float lodBias = 1.0f;         // above 1, things keep their finer forms for longer
    int finestLod = 0;            // finer levels of detail are never drawn
    int lamps = 4;                // most that light one thing, besides sun and torch; up to 4
    int textureLimit = 0;         // how often textures with smaller copies are halved
    bool waitsForDisplay = true;  // shows each picture when the display is ready for it

    /// What shaders are told of it when they draw on the screen, in the sun.
    std::vector<std::string_view> Keywords() const;
};

/// The levels that players and devices choose from, from the cheapest to the finest.
class QualityLevels
{
public:
    static const std::vector<std::string>& Names();
    /// By its place in Names.
    static const PictureQuality& Settings(int level);
    /// Takes over all settings of a level.
    static void Select(int level);
    /// The one selected last.
    static int Selected();
};

} // namespace engine
