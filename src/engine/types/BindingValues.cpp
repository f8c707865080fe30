// How the calls that content stores are read, written and copied.

#include "engine/events/Binding.h"
#include "engine/types/ValueTypes.h"

namespace engine
{

namespace
{

/// {"target": "@Door", "method": "Open", "argument": 2}; `"reported": true` hands over what the control reports.
class BindingValue final : public ValueType
{
public:
    void Read(void* value, const DataNode& data, ReadContext& context) const override
    {
        Binding& binding = *static_cast<Binding*>(value);
        // Clears what the binding held before, so keys that the data leaves out end at their
        // defaults.
        binding = {};
        binding.method = data["method"].Text();
        // An unknown key is reported, but the rest of the binding is still read.
        for (const DataNode::Entry& entry : data.Entries())
            if (entry.key != "target" && entry.key != "method" && entry.key != "argument" && entry.key != "reported")
                context.Fault(entry.value, "a binding has no '" + entry.key + "'");
        if (binding.method.empty() || !data["target"].IsText())
            return context.Fault(data, "a binding needs a \"target\" and a \"method\"");

        const std::string& name = binding.method;
        // The target is defined by having the method, not by its class, hence no type here.
        // FindMethod also sees inherited methods, and as only a fitting object comes back, the
        // lookup for the argument below finds the method again.
        Object* target = context.FindReference(
            data["target"], {"object with a method '" + name + "'", nullptr,
                             [&name](const Object& object) { return object.GetType().FindMethod(name) != nullptr; }});
        // FindReference has already reported the fault.
        if (!target)
            return;
        binding.target = target;
        binding.passReported = data["reported"].AsBool().value_or(false);
        // The kind comes from the method and not from the way the content is written: a 2 becomes
        // a float for a method that takes one. That is why the target has to be known first.
        if (const DataNode* argument = data.Find("argument"))
            binding.argument = ReadArgument(*argument, target->GetType().FindMethod(name)->argument, context);
    }
    DataNode Write(const void* value) const override
    {
        const Binding& binding = *static_cast<const Binding*>(value);
        DataNode data;
        data.Set("target", WriteReference(binding.target.get()));
        data.Set("method", binding.method);
        // False is left out, as Read takes a missing key for false. An argument of kind None is
        // left out likewise.
        if (binding.passReported)
            data.Set("reported", true);
        if (binding.argument.Kind() != ArgumentKind::None)
            data.Set("argument", WriteArgument(binding.argument));
        return data;
    }
    void Copy(void* to, const void* from) const override
    {
        Binding& copy = *static_cast<Binding*>(to);
        // Takes over the references as they are; until they are remapped below they lead to the
        // original's objects.
        copy = *static_cast<const Binding*>(from);
        // If the target was copied along, the call goes to its copy, otherwise it stays with the
        // same object. Passing the target's own type tells a redirection that a replacement must
        // be of that type or derive from it, so that the method name still fits.
        if (Object* target = copy.target.get())
            copy.target = CopyContext::Remap(target, target->GetType());
        // The kind is tested first because As<Ref<Object>> throws on text, numbers and booleans.
        if (copy.argument.Kind() == ArgumentKind::Object)
            if (Object* object = copy.argument.As<Ref<Object>>().get())
                copy.argument = CopyContext::Remap(object, object->GetType());
    }

private:
    static Argument ReadArgument(const DataNode& data, ArgumentKind kind, ReadContext& context)
    {
        switch (kind)
        {
        case ArgumentKind::None:
            context.Fault(data, "this method takes no argument");
            return {};
        case ArgumentKind::Bool:
            return Parse<bool>(data, context);
        case ArgumentKind::Int:
            return Parse<int>(data, context);
        case ArgumentKind::Float:
            return Parse<float>(data, context);
        case ArgumentKind::Text:
            return Parse<std::string>(data, context);
        case ArgumentKind::Object:
        {
            Ref<Object> object;
            ValueTypeOf<Ref<Object>>().Read(&object, data, context);
            // Goes through the constructor that takes an object pointer, which wraps it in a Ref
            // again.
            return object.get();
        }
        }
        return {};
    }
    template <typename T>
    static Argument Parse(const DataNode& data, ReadContext& context)
    {
        // Starts at false, zero or empty text. As a fault leaves a value as it was, a misfit still
        // gives an argument of the kind that the method expects.
        T value{};
        ValueTypeOf<T>().Read(&value, data, context);
        return Argument(std::move(value));
    }
    static DataNode WriteArgument(const Argument& argument)
    {
        switch (argument.Kind())
        {
        case ArgumentKind::None:
            return {};
        case ArgumentKind::Bool:
            return argument.As<bool>();
        case ArgumentKind::Int:
            return argument.As<int>();
        case ArgumentKind::Float:
        {
            const float number = argument.As<float>();
            // Written by the float's value type, so it looks the same in content as a float field.
            return ValueTypeOf<float>().Write(&number);
        }
        case ArgumentKind::Text:
            return argument.As<std::string>();
        case ArgumentKind::Object:
            return WriteReference(argument.As<Ref<Object>>().get());
        }
        return {};
    }
};

/// Reading and copying replace the stored calls; listeners added by code are nobody's data.
class BindingListValue final : public ValueType
{
public:
    void Read(void* value, const DataNode& data, ReadContext& context) const override
    {
        // The list is built aside and handed over whole, so the calls stored before play no part
        // in the reading.
        std::vector<Binding> bindings;
        ValueTypeOf<std::vector<Binding>>().Read(&bindings, data, context);
        static_cast<BindingList*>(value)->SetStored(std::move(bindings));
    }
    DataNode Write(const void* value) const override
    {
        return ValueTypeOf<std::vector<Binding>>().Write(&static_cast<const BindingList*>(value)->Stored());
    }
    void Copy(void* to, const void* from) const override
    {
        const std::vector<Binding>& original = static_cast<const BindingList*>(from)->Stored();
        // Only when both are empty is there nothing to do. An empty original must still clear a
        // target that has calls.
        if (original.empty() && static_cast<BindingList*>(to)->Stored().empty())
            return;
        std::vector<Binding> copy;
        // A plain assignment of the vector would skip the remapping in BindingValue::Copy and
        // leave the calls on the original's targets.
        ValueTypeOf<std::vector<Binding>>().Copy(&copy, &original);
        static_cast<BindingList*>(to)->SetStored(std::move(copy));
    }
};

} // namespace

template <>
const ValueType& ValueTypeOf<Binding>()
{
    // Made on the first call and shared from then on; a Field keeps a pointer to its value type,
    // so it has to stay at one address.
    static const BindingValue valueType;
    return valueType;
}

template <>
const ValueType& ValueTypeOf<BindingList>()
{
    static const BindingListValue valueType;
    return valueType;
}

} // namespace engine
