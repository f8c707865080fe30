#pragma once

#include "pack/sounds/Recipe.h"
#include "pack/sounds/SoundRecipe.h"

namespace pack
{

/// One variation of a clip; each has its own noise.
RenderedClip RenderClip(const ClipRecipe& recipe, int variation);

} // namespace pack
