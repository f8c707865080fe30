#pragma once

#include "text/bidi/BidiContext.h"

#include <span>
#include <vector>

class BidiLineReordering
{
public:
    /// The order in which the characters of a line stand, from left to right. `positions` are those in the text, in the
    /// order of reading; the result counts within the line.
    static void ResolveDisplayOrder(const BidiContext& context, std::span<const int32_t> positions,
                                    int8_t paragraphLevel, std::vector<int32_t>& displayOrder);
};
