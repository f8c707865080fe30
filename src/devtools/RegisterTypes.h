#pragma once

/// Makes the developers' tools known to content.
void RegisterDeveloperToolTypes();
