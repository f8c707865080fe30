#pragma once

#include "engine/maths/Matrix.h"
#include "engine/maths/Quaternion.h"
#include "pack/meshes/MeshBuilder.h"
#include "pack/meshes/Shapes.h"

#include <string>
#include <vector>

namespace pack
{

/// A face in its node's space, with all that its part says about it.
struct PaintedFace
{
    std::vector<engine::Vector3> corners;
    std::vector<engine::Vector3> cornerColours; // linear light; one for all corners, or one for each
    std::vector<float> cornerSways;             // metres from the root; none where the wind moves nothing
    int node = 0;
    float glow = 0.0f;
    float gloss = 0.0f;
    float ground = 0.0f;
    bool shaded = true; // takes occlusion, and is dropped where other parts hide it
    float partSize = 0.0f;
    int furthestLevel = -1; // the last level that shows it; -1: by size
};

/// What a model's files say, before light and hidden faces are worked out.
struct Blueprint
{
    std::vector<ModelNode> nodes;
    std::vector<PaintedFace> faces;
    std::vector<float> levelHeights;
    float occlusionReach = 0.5f; // metres; 0: none
    float occlusionStrength = 0.85f;
    bool standsOnGround = true;
    bool dropsHidden = true;
    bool isPiece = false;
    bool castsShadow = true;
    bool isStill = false;
    std::vector<std::string> files;
};

/// Throws base::FormatError with file and place.
Blueprint ReadModel(const std::string& path, const ReadText& read, int level);

} // namespace pack
