#pragma once

#include "text/bidi/BidiContext.h"

/// Arabic letters join their neighbours, and each looks different at the start, in the middle and at the end of a word.
/// A lam and an alef behind it become one.
class ArabicReformatting
{
public:
    static void Process(BidiContext& context, int32_t start, int32_t end);
};
