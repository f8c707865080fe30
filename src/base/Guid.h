#pragma once

#include <string>

namespace base
{

/// 36 characters that nobody has had before.
std::string NewGuid();

} // namespace base
