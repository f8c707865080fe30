#pragma once

/// Makes the components of sounds and cutscenes known to content.
void RegisterPresentationTypes();
