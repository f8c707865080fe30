#pragma once

#include "engine/types/ReadContext.h"

namespace engine
{

/// A reading that is told which values of content are colours, before they are parsed. Only the types know that.
class ColourSearch : public ReadContext
{
public:
    virtual void OnColour(const DataNode& colour) = 0;
};

} // namespace engine
