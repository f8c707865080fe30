#pragma once

#include "engine/maths/Quaternion.h"
#include "engine/picture/MeshData.h"

#include <functional>
#include <string>
#include <vector>

namespace pack
{

/// A joint or a marked place of a model, placed as the model stands at rest.
struct ModelNode
{
    std::string name;
    int parent = -1; // always earlier in the list; -1: the object that carries the mesh
    engine::Vector3 position;
    engine::Quaternion rotation;
};

struct ModelLevel
{
    engine::MeshData mesh;
    float screenHeight = 0.0f; // used while the model fills at least this share of the screen's height
};

/// What a .mesh.json becomes. A model with nodes is moved by them: its meshes carry one bone for each vertex.
struct Model
{
    std::vector<ModelNode> nodes;
    std::vector<ModelLevel> levels; // the finest first; none for a piece
    bool isPiece = false;           // only there for other models to include
    bool castsShadow = true;
    std::vector<std::string> files; // all that were read: when one changes, so does the model
};

/// Gives the text of a file below assets/; throws when there is none.
using ReadText = std::function<std::string(const std::string& path)>;

/// Builds the model that `path` describes, the same one every time. Throws base::FormatError that names file and place.
/// docs/content.md describes the format.
Model BuildModel(const std::string& path, const ReadText& read);

} // namespace pack
