#pragma once

#include "profile/money/IncrementContext.h"

#include <string>

namespace ExtensionMethods
{

/// What analytics calls the reason of a change. Some of them are formats.
std::string GetContextFormat(IncrementContext context);
/// Whether it came out of a prize crate. Boxes of the story's chapters do not count.
bool IsIncrementContextLockbox(IncrementContext context);

} // namespace ExtensionMethods
