#pragma once

#include "engine/picture/Texture.h"

namespace engine
{

/// A texture that goes on at its other edge.
class Pattern final : public Texture
{
    ENGINE_TYPE_PLAIN(Pattern, Texture)

public:
    Pattern() { SetWrap(Wrap::Repeat); }
};

} // namespace engine
