#include "engine/RegisterTypes.h"

#include "engine/assets/AssetKinds.h"
#include "engine/assets/ContentNames.h"
#include "engine/types/Type.h"

namespace engine
{

void RegisterEngineTypes()
{
    TypeRegistry::Add<ContentNames>();
}

} // namespace engine
