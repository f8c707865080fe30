// Definitions that come from the web: crates, their tables, prizes, days, conditions.

#include "Quiet.h"
#include "content/RegisterTypes.h"
#include "content/conditions/ConditionDataHelper.h"
#include "content/dailymode/DailyModeRotationDefinition.h"
#include "content/economy/GachaBox.h"
#include "content/economy/JsonReads.h"
#include "profile/prizes/Prize.h"

#include <cstddef>
#include <cstdint>
#include <string_view>

namespace
{

void TakeThings(const Brenzo::Core::JsonMap& map)
{
    std::vector<GachaDefinition> tables(1);
    tables.front().LoadFromDictionary("Table", map);
    GachaBox box;
    box.LoadFromDictionary("Box", map);
    box.ProcessLoadedData(tables);
    box.TotalStacks();
    box.GetMinRewardCount(1.5f);
    Prize prize;
    prize.Load(map);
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
    DailyModeRotationDefinition rotation;
    rotation.Import(text);
    const Brenzo::Core::JsonValue value = ReadJson(text);
    if (const auto* map = value.As<Brenzo::Core::JsonMap>())
        TakeThings(*map);
    return 0;
}
