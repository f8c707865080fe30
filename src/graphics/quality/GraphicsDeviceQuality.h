#pragma once

class GraphicsDeviceTierData;

namespace GraphicsDeviceQuality
{

/// What what draws here adds to the score of a phone: that of the last tier that lists it, 0 when none does.
int GetDeviceScore(const GraphicsDeviceTierData& data);

} // namespace GraphicsDeviceQuality
