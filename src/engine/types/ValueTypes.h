#pragma once
#include "engine/types/ValueType.h"
namespace engine
{
}
