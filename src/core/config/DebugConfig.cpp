#include "core/config/DebugConfig.h"

#include "base/Parse.h"
#include "core/config/ProjectConfig.h"
#include "engine/assets/Preferences.h"
#include "engine/log/Log.h"
#include "engine/types/ValueTypes.h"

#include <array>
#include <functional>

namespace Brenzo::Core
{

namespace
{

using engine::Field;
using engine::Preferences;
using engine::Type;
using engine::ValueTypeOf;

bool IsScalar(const engine::ValueType& type)
{
    static const std::array scalars = {
        &ValueTypeOf<bool>(),           &ValueTypeOf<int8_t>(),        &ValueTypeOf<int16_t>(),
        &ValueTypeOf<int32_t>(),        &ValueTypeOf<int64_t>(),       &ValueTypeOf<uint8_t>(),
        &ValueTypeOf<uint16_t>(),       &ValueTypeOf<uint32_t>(),      &ValueTypeOf<uint64_t>(),
        &ValueTypeOf<float>(),          &ValueTypeOf<double>(),        &ValueTypeOf<std::string>(),
        &ValueTypeOf<base::DateTime>(), &ValueTypeOf<base::Decimal>(),
    };
    return std::ranges::find(scalars, &type) != scalars.end() || dynamic_cast<const engine::EnumValue*>(&type);
}

/// Calls `found` for each scalar below a record, and `enter` and `leave` around those of each inner record.
struct Walk
{
    const Type& owner;
    std::function<void(DebugConfig::Value value)> found;
    std::function<void(const Field& field)> enter = [](const Field&) {};
    std::function<void()> leave = [] {};
    std::vector<const Field*> parents = {};

    DebugConfig::Value MakeValue(const Field& field, void* record) const
    {
        DebugConfig::Value value;
        value.Name = field.name;
        value.Owner = &owner;
        value.Variable = &field;
        value.Parents = parents;
        value.CurrentValue = record;
        return value;
    }
    void Through(const Type& type, void* record)
    {
        for (const Field& field : type.Fields())
            if (IsScalar(*field.valueType))
                found(MakeValue(field, record));
            else if (const auto* inner = dynamic_cast<const engine::RecordValue*>(field.valueType))
            {
                enter(field);
                parents.push_back(&field);
                Through(inner->RecordType(), field.In(record));
                parents.pop_back();
                leave();
            }
    }
};

template <typename T>
void Override(const DebugConfig::Value& value, const std::string& text)
{
    *static_cast<T*>(value.Variable->In(value.CurrentValue)) = base::Parse<T>(text);
}

void Override(const DebugConfig::Value& value)
{
    const engine::ValueType* type = value.Variable->valueType;
    const std::string key = value.Key();
    if (type == &ValueTypeOf<bool>())
        return Override<bool>(value, Preferences::GetText(key, "false"));
    if (!Preferences::Has(key))
        return;
    const std::string text = Preferences::GetText(key);
    if (type == &ValueTypeOf<int32_t>())
        Override<int32_t>(value, text);
    else if (type == &ValueTypeOf<int64_t>())
        Override<int64_t>(value, text);
    else if (type == &ValueTypeOf<float>())
        Override<float>(value, text);
    else if (type == &ValueTypeOf<std::string>())
        *static_cast<std::string*>(value.Variable->In(value.CurrentValue)) = text;
}

} // namespace

std::string DebugConfig::Value::Key() const
{
    std::string key = Owner->FullName() + "/";
    for (const Field* parent : Parents)
        key += parent->name + ".";
    return key + Variable->name;
}

void DebugConfig::Value::Save(IDebugConfigWriter& writer) const
{
    writer.Save(*this);
}

void DebugConfig::Group::Save(IDebugConfigWriter& writer) const
{
    writer.Save(*this);
}

void DebugConfig::Screen::Save(IDebugConfigWriter& writer) const
{
    writer.Save(*this);
}

DebugConfig::Group* DebugConfig::Group::FindGroup(std::string_view name) const
{
    for (const std::unique_ptr<Setting>& setting : Settings)
        if (auto* group = dynamic_cast<Group*>(setting.get()); group && group->Name == name)
            return group;
    return nullptr;
}

DebugConfig::Group& DebugConfig::Group::Add(std::unique_ptr<Group> group, std::string_view name)
{
    Group& added = *group;
    added.Name = name;
    Settings.push_back(std::move(group));
    return added;
}

void DebugConfig::Load()
{
    engine::Log::Plain("DebugSettings: Loading settings");
    const ProjectConfig* project = ProjectConfig::Instance();
    if (!project)
        return;
    for (const engine::Ref<engine::DataAsset>& config : project->Configs)
    {
        std::vector<Value> values;
        FindValues(*config, values);
        for (const Value& value : values)
            Override(value);
    }
}

void DebugConfig::FindValues(engine::DataAsset& root, std::vector<Value>& values)
{
    Walk walk{root.GetType(), [&](Value value) { values.push_back(std::move(value)); }};
    walk.Through(root.GetType(), &root);
}

void DebugConfig::FindSettings(engine::DataAsset& root, Group& group)
{
    const auto* metaData = dynamic_cast<const ConfigMetaData*>(&root);
    std::vector<Group*> containers{
        metaData ? &group.GetCreateGroup<Group>(metaData->Group).GetCreateGroup<Screen>(metaData->Name)
                 : &group.GetCreateGroup<Group>(root.GetType().Name())};
    const auto open = [&](const Field& field) {
        Group& outer = *containers.back();
        const bool isScreen = dynamic_cast<Screen*>(&outer);
        containers.push_back(isScreen ? &outer.GetCreateGroup<Group>(field.name)
                                      : &outer.GetCreateGroup<Screen>(field.name));
    };
    Walk walk{root.GetType(),
              [&](Value value) { containers.back()->Settings.push_back(std::make_unique<Value>(std::move(value))); },
              open, [&] { containers.pop_back(); }};
    walk.Through(root.GetType(), &root);
}

} // namespace Brenzo::Core
