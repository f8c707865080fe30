#pragma once

#include "pack/sounds/SoundRecipe.h"

namespace pack
{

/// The bytes of an OGG Vorbis file with this sound; the same for the same samples.
std::string EncodeOgg(const RenderedClip& clip);

} // namespace pack
