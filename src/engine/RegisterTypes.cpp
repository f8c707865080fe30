#include "engine/RegisterTypes.h"

#include "engine/assets/AssetKinds.h"
#include "engine/types/Type.h"

namespace engine
{

void RegisterEngineTypes() {}

} // namespace engine
