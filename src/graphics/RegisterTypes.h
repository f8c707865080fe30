#pragma once

/// Makes the components that suit the picture to the device known to content.
void RegisterGraphicsTypes();
