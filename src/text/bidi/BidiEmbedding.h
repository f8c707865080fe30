#pragma once

#include "text/BidiMode.h"
#include "text/bidi/BidiContext.h"

#include <string_view>

/// Finds out which way each character of a text runs. It goes by Unicode's algorithm (Annex 9), with one level for each
/// paragraph: texts of the game need no directions inside directions.
class BidiEmbedding
{
public:
    /// `arabicReformatting` joins Arabic letters.
    static void ProcessRTL(std::u16string_view text, BidiMode bidiMode, bool arabicReformatting, BidiContext& context);
};
