#pragma once

/// Physics and render layers by number. The engine knows their names.
namespace Constants
{

inline constexpr int LayerWater = 4;
inline constexpr int LayerGround = 8;
inline constexpr int LayerNoPlayerCollision = 10;
inline constexpr int LayerShootable = 11;
inline constexpr int LayerZombieSurface = 12;
inline constexpr int LayerProp = 15;
inline constexpr int LayerZombieContact = 21; // the reach of their hands
inline constexpr int LayerRoadEdge = 22;      // keeps the player from the empty land, and stops nobody else
inline constexpr int LayerPopup = 26;
inline constexpr int LayerStandalone = 27;
inline constexpr int LayerAtmosSound = 28;

} // namespace Constants
