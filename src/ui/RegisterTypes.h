#pragma once

/// Makes the interface's components known to content.
void RegisterUITypes();
