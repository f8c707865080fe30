#pragma once

#include "engine/Engine.h"

namespace engine
{

/// Ties loaded bundles to the engine's life: they end with it, and its layers get their names from the content.
class LoadedContent final : public EngineModule
{
public:
    LoadedContent();
    ~LoadedContent() override;
    void FinishLoads() override;
};

} // namespace engine
