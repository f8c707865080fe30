#pragma once

/// The data assets and components of this folder that content may name.
void RegisterContentTypes();
