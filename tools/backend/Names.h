#pragma once

#include <string_view>

namespace Backend
{

/// Whether a player may be called so. The name stands on boards and before what they write: it has to stay one line in
/// its place, and must not read like the game's own.
bool IsGoodName(std::string_view name);

} // namespace Backend
