#pragma once

/// Makes the components that talk to the backend known to content.
void RegisterOnlineTypes();
