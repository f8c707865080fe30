#pragma once

#include "pack/pictures/StudioContent.h"

namespace pack
{

class Cache;

/// A PNG file for each picture, drawn only if the cache has none of what it shows now. Faults go to the log, and leave
/// that file empty.
std::vector<std::string> PackPictures(const std::vector<PictureRecipe>& pictures, const SourceBundles& bundles,
                                      Cache& cache);

} // namespace pack
