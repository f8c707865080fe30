#pragma once

#include "pack/Source.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace pack
{

/// What a source file becomes: files of its bundle.
struct Packed
{
    std::string ending; // see engine::AssetKinds
    std::string bytes;
    std::string suffix = {}; // of the name, for what comes beside the main one
};

/// Gives the text of a file below assets/, and remembers that the result depends on it.
using ReadSource = std::function<std::string(const std::string& file)>;

/// Turns files with one ending into what the game reads. It runs on any thread, and anew only when a file it read or
/// the code behind it has changed. A mistake in a file is a FormatError with its place.
struct Rule
{
    std::string_view ending;            // "mesh.json"
    std::vector<std::string_view> code; // folders of the repository that decide the result
    std::vector<Packed> (*pack)(const Source& source, const ReadSource& read);
};

/// None for files that are read as they are: described assets, texts.
const Rule* FindRule(std::string_view ending);

} // namespace pack
