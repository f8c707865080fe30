#pragma once

/// Makes the components of the run and its world known to content.
void RegisterRunTypes();
