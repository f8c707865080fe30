#pragma once

namespace engine
{

void RegisterPictureTypes();

} // namespace engine
