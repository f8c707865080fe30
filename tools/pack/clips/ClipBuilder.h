#pragma once

#include "engine/animation/ClipData.h"
#include "pack/meshes/MeshBuilder.h"

#include <string>
#include <vector>

namespace pack
{

struct BuiltClip
{
    engine::ClipData clip;
    bool isPiece = false;           // only there for other clips to build on
    std::vector<std::string> files; // all that were read: when one changes, so does the clip
};

/// Builds the animation that a .clip.json describes. Throws base::FormatError that names file and place.
/// docs/content.md describes the format.
BuiltClip BuildClip(const std::string& path, const ReadText& read);

} // namespace pack
