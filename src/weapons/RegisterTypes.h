#pragma once

/// Makes what weapons are made of known to content.
void RegisterWeaponTypes();
