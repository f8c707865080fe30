#pragma once

#include <string>
#include <string_view>

namespace pack
{

/// A typeface file with no more than those letters of a larger one. `face` chooses among the typefaces of a collection
/// by name. Lines are as high as in `neighbour`, the file of the typeface that it stands beside. Throws FormatError.
std::string CutTypeface(const std::string& file, std::string_view face, std::u16string_view letters,
                        const std::string& neighbour);

} // namespace pack
