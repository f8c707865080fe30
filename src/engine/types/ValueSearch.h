#pragma once

#include "engine/types/ReadContext.h"

namespace engine
{

/// A reading that is told what some texts of content are, before they are parsed. Only the types know that.
class ValueSearch : public ReadContext
{
public:
    virtual void OnColour(const DataNode& colour) = 0;
    /// "bundle:path" of what is loaded on demand, if at all.
    virtual void OnAssetForLater(const DataNode& name) = 0;
};

} // namespace engine
