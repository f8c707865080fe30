#include "app/GameTypes.h"

// Each folder of the game lists its own types in its RegisterTypes.cpp; they are called here.
void RegisterGameTypes() {}
