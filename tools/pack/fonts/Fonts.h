#pragma once

#include "pack/Cache.h"
#include "pack/Source.h"
#include "pack/Texts.h"

#include <string>

namespace pack
{

/// Puts typefaces of the machine together for the game. Each style lists them in the order in which they are asked for
/// a letter. Of a large one only the letters that are needed are cut out, those of a word or those of a language:
///
///     { "normal": [{ "typeface": "NotoSansCJK-Regular.ttc", "face": "Noto Sans CJK JP", "language": "japanese" },
///                  "RobotoCondensed-Regular.ttf"] }
std::string PackFont(const Source& source, const std::string& content, const StringTables& texts, Cache& cache);

} // namespace pack
