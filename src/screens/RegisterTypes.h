#pragma once

/// Makes the screens known to content.
void RegisterScreenTypes();
