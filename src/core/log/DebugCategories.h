#pragma once

#include "engine/assets/Asset.h"
#include "engine/maths/Colour.h"

#include <string>
#include <vector>

namespace Brenzo::Core::Logging
{

/// The categories that the developer's log screen filters by. What the engine's log holds is all "Krell".
class DebugCategories : public engine::DataAsset
{
    ENGINE_TYPE(DebugCategories, engine::DataAsset)

public:
    struct Category
    {
        ENGINE_RECORD(Category)

        std::string name;
        engine::Colour color;
        bool log = true; // shown at first
    };

    std::vector<Category> categories;
};

} // namespace Brenzo::Core::Logging
