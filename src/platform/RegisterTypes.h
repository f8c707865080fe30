#pragma once

namespace platform
{

/// Makes the platform's components known to content.
void RegisterTypes();

} // namespace platform
