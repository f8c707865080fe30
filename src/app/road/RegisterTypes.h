#pragma once

namespace road
{

void RegisterTypes();

} // namespace road
