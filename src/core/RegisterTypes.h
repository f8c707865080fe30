#pragma once

namespace Brenzo::Core
{

/// Makes the core library's components and data assets known to content.
void RegisterTypes();

} // namespace Brenzo::Core
