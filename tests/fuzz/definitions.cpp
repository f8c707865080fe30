// Definitions that come from the web: crates, their tables, days, conditions.

#include "Quiet.h"
#include "base/Errors.h"
#include "content/RegisterTypes.h"
#include "content/conditions/ConditionDataHelper.h"
#include "content/dailymode/DailyModeRotationDefinition.h"
#include "content/economy/GachaBox.h"
#include "core/json/JSON.h"

#include <cstddef>
#include <cstdint>
#include <string_view>

namespace
{

void TakeCrate(const Brenzo::Core::JsonMap& map)
{
    std::vector<GachaDefinition> tables(1);
    tables.front().LoadFromDictionary("Table", map);
    GachaBox box;
    box.LoadFromDictionary("Box", map);
    box.ProcessLoadedData(tables);
    box.TotalStacks();
    box.GetMinRewardCount(1.5f);
}

} // namespace

extern "C" int LLVMFuzzerInitialize(int* count, char*** arguments)
{
    fuzz::Silence(count, arguments);
    RegisterContentTypes();
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    const std::string_view text(reinterpret_cast<const char*>(data), size);
    if (const auto condition = ConditionDataHelper::FromJson(text))
        condition->ConditionMet(30);
    try
    {
        DailyModeRotationDefinition rotation;
        rotation.Import(text);
        const Brenzo::Core::JsonValue value = Brenzo::Core::JSON::Deserialise(text);
        if (const auto* map = value.As<Brenzo::Core::JsonMap>())
            TakeCrate(*map);
    }
    catch (const base::FormatError&)
    {}
    return 0;
}
