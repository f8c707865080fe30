#include "graphics/RegisterTypes.h"

#include "graphics/GraphicsManager.h"

void RegisterGraphicsTypes()
{
    engine::TypeRegistry::Add<GraphicsManager>();
}
