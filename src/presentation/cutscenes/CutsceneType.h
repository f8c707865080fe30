#pragma once

#include "base/Enum.h"

#include <cstdint>

enum class CutsceneType : int32_t
{
    Intro,
    Outro,
};
ENUM_NAMES(CutsceneType, Intro, Outro)
