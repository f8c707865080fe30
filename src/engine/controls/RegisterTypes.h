#pragma once

namespace engine
{

void RegisterControlTypes();

} // namespace engine
