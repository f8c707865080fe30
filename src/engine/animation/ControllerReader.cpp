/*
 * Turns a controller's data into parameters, layers, states, motions and transitions inside an
 * AnimatorController. Read takes the parameters first, then the top-level states as a layer
 * without a name, then the named layers. Names are resolved to indices on the way: parameters for
 * the whole controller, clips in one shared list, states within their layer. Problems go to the
 * context as faults, and reading carries on with what is left, so one pass can report several.
 */
#include "engine/animation/ControllerReader.h"

#include "engine/animation/AnimationClip.h"
#include "engine/animation/StateBehaviour.h"
#include "engine/types/ReadContext.h"
#include "engine/types/ValueTypes.h"

#include <algorithm>
#include <charconv>

namespace engine
{

using Controller = AnimatorController;

namespace
{

// Gives one part more than there are marks, as views into the text: "a | b" gives "a" and "b".
// Empty text, or a mark at the end, gives an empty part, which later fails as a parameter name
// instead of vanishing.
std::vector<std::string_view> Split(std::string_view text, char mark)
{
    std::vector<std::string_view> parts;
    for (size_t from = 0; from <= text.size();)
    {
        const size_t to = std::min(text.find(mark, from), text.size());
        parts.push_back(base::Trim(text.substr(from, to - from)));
        from = to + 1;
    }
    return parts;
}

struct Operator
{
    std::string_view sign;
    Controller::Condition::Test test;
};

/// Longer ones first: ">" is a part of ">=".
constexpr Operator Operators[] = {
    {">=", Controller::Condition::Test::AtLeast}, {"<=", Controller::Condition::Test::AtMost},
    {"!=", Controller::Condition::Test::IsNot},   {">", Controller::Condition::Test::Greater},
    {"<", Controller::Condition::Test::Less},     {"=", Controller::Condition::Test::Is},
};

} // namespace

void ControllerReader::Read(const DataNode& data)
{
    // "about" is accepted in this and the other key lists but not read.
    CheckKeys(data, {"about", "bools", "ints", "floats", "triggers", "fade", "states", "fromAnywhere", "layers",
                     "subAssets"});
    // Must come before the layers, whose speeds, blends and conditions look parameters up by name.
    ReadParameters(data);
    // Set before any layer is read, because transitions without a fade of their own take it.
    m_fade = ReadNumber(data["fade"], 0.0f);
    // The top level has the same "states" and "fromAnywhere" as a named layer and so goes through
    // the same method, which makes it the first in m_layers.
    ReadLayer(data, "");
    for (const DataNode::Entry& layer : data["layers"].Entries())
    {
        CheckKeys(layer.value, {"about", "weight", "states", "fromAnywhere"});
        ReadLayer(layer.value, layer.key);
    }
}

void ControllerReader::ReadParameters(const DataNode& data)
{
    // The order of these calls sets the parameters' indices, which conditions, blends and
    // AnimatorRun's values all use.
    AddParameters<bool>(data["bools"]);
    AddParameters<int>(data["ints"]);
    AddParameters<float>(data["floats"]);
    // Triggers are a plain list of names, as they have no initial value to give.
    for (const DataNode& name : data["triggers"].Items())
        AddParameter(name, name.Text(), Controller::Trigger());
}

// T decides which alternative the parameter's Value holds. ReadCondition later tells numbers from
// flags by it, so an int must not be stored as a float here.
template <typename T>
void ControllerReader::AddParameters(const DataNode& data)
{
    for (const DataNode::Entry& entry : data.Entries())
    {
        T initial{};
        ValueTypeOf<T>().Read(&initial, entry.value, m_context);
        AddParameter(entry.value, entry.key, initial);
    }
}

void ControllerReader::AddParameter(const DataNode& at, const std::string& name, Controller::Value initial)
{
    const NameHash hash = name;
    // Compares hashes, not names, because AnimatorRun::FindValue searches by hash: two names with
    // one hash could not be told apart there. Kinds share one list, so a bool and a float cannot
    // have the same name either.
    const auto isTaken = [&](const Controller::Parameter& known) { return known.hash == hash; };
    if (name.empty())
        m_context.Fault(at, "a parameter needs a name");
    else if (std::any_of(m_controller.m_parameters.begin(), m_controller.m_parameters.end(), isTaken))
        m_context.Fault(at, "there is another parameter '" + name + "'");
    else
        m_controller.m_parameters.push_back({name, hash, initial});
}

void ControllerReader::ReadLayer(const DataNode& data, std::string name)
{
    Controller::Layer layer;
    layer.name = std::move(name);
    layer.weight = std::clamp(ReadNumber(data["weight"], 1.0f), 0.0f, 1.0f);
    const DataNode::Map& states = data["states"].Entries();
    // A layer without states is reported and not added at all.
    if (states.empty())
        return m_context.Fault(data, "\"states\" are missing here");
    // All names first: the ways lead forward and back.
    for (const DataNode::Entry& entry : states)
        layer.states.push_back({.name = entry.key, .hash = entry.key});
    // Each state is filled in place while the whole list is passed along for looking up targets.
    // The list must not grow in this loop, or the references would dangle.
    for (size_t i = 0; i < states.size(); ++i)
        ReadState(states[i].value, layer.states[i], layer.states);
    layer.fromAnywhere = ReadTransitions(data["fromAnywhere"], layer.states);
    // Moved only when complete; until then the transitions are read against the local list.
    m_controller.m_layers.push_back(std::move(layer));
}

void ControllerReader::ReadState(const DataNode& data, Controller::State& state,
                                 const std::vector<Controller::State>& states)
{
    CheckKeys(data, {"about", "clip", "speed", "behaviours", "to"});
    // Without "clip" the state keeps its default motion and is no fault.
    if (const DataNode* clip = data.Find("clip"))
        state.motion = ReadMotion(*clip);
    // Text names a parameter that drives the speed; otherwise it is a fixed number, 1 when
    // missing. An unknown name is reported and leaves speedParameter empty.
    if (data["speed"].IsText())
        state.speedParameter = FindParameter(data["speed"], data["speed"].Text());
    else
        state.speed = ReadNumber(data["speed"], 1.0f);
    ReadBehaviours(data["behaviours"], state);
    state.transitions = ReadTransitions(data["to"], states);
}

Controller::Motion ControllerReader::ReadMotion(const DataNode& data)
{
    // A map is a blend of several clips, anything else a single one.
    if (data.IsMap())
        return ReadBlend(data);
    Ref<AnimationClip> clip;
    ValueTypeOf<Ref<AnimationClip>>().Read(&clip, data, m_context);
    Controller::Motion motion;
    if (!clip)
        return motion;
    std::vector<Ref<AnimationClip>>& clips = m_controller.m_clips;
    const auto known = std::find(clips.begin(), clips.end(), clip);
    // For a new clip this is the present size of the list, which is just the index that push_back
    // gives it. It has to be worked out first, since push_back may invalidate `known`.
    motion.clip = static_cast<size_t>(known - clips.begin());
    if (known == clips.end())
        clips.push_back(clip);
    return motion;
}

/// { "Speed": [[0, "Idle"], [1, "Run"]] }
Controller::Motion ControllerReader::ReadBlend(const DataNode& data)
{
    Controller::Motion motion;
    if (data.Entries().size() != 1)
    {
        m_context.Fault(data, "one parameter with its clips is needed here");
        return motion;
    }
    const DataNode::Entry& blend = data.Entries().front();
    const std::optional<size_t> parameter = FindParameter(blend.value, blend.key);
    // The 0 only fills the gap when the parameter is unknown: the parts are still read for their
    // faults, then cleared at the end.
    motion.parameter = parameter.value_or(0);
    for (const DataNode& part : blend.value.Items())
    {
        const bool isPair = part.Items().size() == 2 && part.Items()[0].IsNumber();
        const float place = isPair ? ReadNumber(part.Items()[0], 0.0f) : 0.0f;
        // Values must rise strictly, so that no two neighbours lie at the same place. After 0 and
        // 1, another 1 is reported and left out, and the next part is again compared with the 1
        // that was kept.
        if (!isPair || (!motion.parts.empty() && place <= motion.parts.back().place))
            m_context.Fault(part, "[value, clip] is needed here, with rising values");
        else
        {
            // Goes back through ReadMotion, so a part may itself be a blend.
            motion.parts.push_back(ReadMotion(part.Items()[1]));
            motion.parts.back().place = place;
        }
    }
    // Without a parameter nothing could choose between the parts.
    if (!parameter)
        motion.parts.clear();
    return motion;
}

void ControllerReader::ReadBehaviours(const DataNode& data, Controller::State& state)
{
    for (const DataNode& item : data.Items())
        if (const Type* type = ReadNamedType(item, StateBehaviour::StaticType(), m_context))
        {
            state.behaviours.emplace_back(static_cast<StateBehaviour*>(type->Create()));
            // The state owns the behaviour before its fields are read. "type" is named here
            // because it chose the class and is no field of it.
            type->ReadFields(state.behaviours.back().get(), item, m_context, {"type"});
        }
}

std::vector<Controller::Transition> ControllerReader::ReadTransitions(const DataNode& data,
                                                                      const std::vector<Controller::State>& states)
{
    std::vector<Controller::Transition> transitions;
    for (const DataNode::Entry& entry : data.Entries())
    {
        // Finds states that have only their names so far, which is why ReadLayer adds all of them
        // before it reads the first.
        const auto target = std::find_if(states.begin(), states.end(),
                                         [&](const Controller::State& state) { return state.name == entry.key; });
        if (target == states.end())
        {
            m_context.Fault(entry.value, "there is no state '" + entry.key + "' in this layer");
            continue;
        }
        // An index and not a pointer, so it stays right when the layer is moved into the
        // controller.
        const auto index = static_cast<size_t>(target - states.begin());
        // A list gives several ways to the same state, each with its own conditions and fade, kept
        // in the order written.
        if (entry.value.IsList())
            for (const DataNode& way : entry.value.Items())
                transitions.push_back(ReadTransition(way, index));
        else
            transitions.push_back(ReadTransition(entry.value, index));
    }
    return transitions;
}

Controller::Transition ControllerReader::ReadTransition(const DataNode& data, size_t target)
{
    // The short form: the text is the condition, with nothing for "after" and the controller's
    // fade.
    if (data.IsText())
        return {target, ReadConditions(data), 0.0f, m_fade};
    CheckKeys(data, {"about", "when", "after", "fade"});
    return {target, ReadConditions(data["when"]), ReadNumber(data["after"], 0.0f), ReadNumber(data["fade"], m_fade)};
}

std::vector<std::vector<Controller::Condition>> ControllerReader::ReadConditions(const DataNode& data)
{
    // One row without conditions, which always holds. No rows at all would mean the opposite.
    if (data.IsNone())
        return {{}};
    std::vector<std::vector<Condition>> rows;
    // Rows are alternatives, and the conditions in a row must hold together. "Reload & !Locked |
    // Speed > 0.5" gives a row of two and a row of one. '|' is split first, so '&' binds tighter.
    for (const std::string_view alternative : Split(data.Text(), '|'))
    {
        std::vector<Condition> row;
        for (const std::string_view text : Split(alternative, '&'))
            if (const std::optional<Condition> condition = ReadCondition(data, text))
                row.push_back(*condition);
            else
                return {}; // never, rather than always
        rows.push_back(std::move(row));
    }
    return rows;
}

std::optional<Controller::Condition> ControllerReader::ReadCondition(const DataNode& data, std::string_view text)
{
    // The table's order decides, not the place in the text: "Speed >= 0.5" matches ">=" before ">"
    // or "=" is tried.
    const auto found = std::find_if(std::begin(Operators), std::end(Operators), [&](const Operator& each) {
        return text.find(each.sign) != std::string_view::npos;
    });
    const bool compares = found != std::end(Operators);
    // A leading '!' negates only where no sign compares; the one in "Level != 2" belongs to its
    // operator.
    const bool isNot = !compares && text.starts_with('!');
    const size_t end = compares ? text.find(found->sign) : text.size();
    // For "Speed >= 0.5" the sign is at 6, and the six characters before it trim to "Speed". For
    // "!Locked" the first character is skipped.
    const std::string_view name = base::Trim(text.substr(isNot ? 1 : 0, end - (isNot ? 1 : 0)));
    const std::optional<size_t> parameter = FindParameter(data, name);
    if (!parameter)
        return std::nullopt;

    const Controller::Value& kind = m_controller.m_parameters[*parameter].initial;
    const bool isNumber = std::holds_alternative<int>(kind) || std::holds_alternative<float>(kind);
    // Numbers need a comparison, bools and triggers must not have one: "Speed" alone is refused,
    // and so is "Locked = 1".
    if (isNumber != compares)
    {
        m_context.Fault(data, isNumber ? "'" + std::string(name) + "' is a number: compare it with one"
                                       : "'" + std::string(name) + "' is set or not: there is nothing to compare");
        return std::nullopt;
    }
    if (!compares)
        return Condition{*parameter, isNot ? Condition::Test::IsNot : Condition::Test::Is, 1.0f};

    const std::string_view number = base::Trim(text.substr(end + found->sign.size()));
    Condition condition{*parameter, found->test, 0.0f};
    const auto parsed = std::from_chars(number.data(), number.data() + number.size(), condition.value);
    // The whole rest must be read as a number: from_chars would take 0.5 from "0.5s" and stop,
    // which the second check catches. Nothing after the sign fails the first.
    if (parsed.ec == std::errc() && parsed.ptr == number.data() + number.size())
        return condition;
    m_context.Fault(data, "'" + std::string(number) + "' is no number");
    return std::nullopt;
}

std::optional<size_t> ControllerReader::FindParameter(const DataNode& at, std::string_view name)
{
    const std::vector<Controller::Parameter>& parameters = m_controller.m_parameters;
    for (size_t i = 0; i < parameters.size(); ++i)
        if (parameters[i].name == name)
            return i;
    // Reports the miss itself, so callers need only deal with the empty result.
    m_context.Fault(at, "there is no parameter '" + std::string(name) + "'");
    return std::nullopt;
}

float ControllerReader::ReadNumber(const DataNode& data, float otherwise)
{
    // Missing data is no fault and gives the fallback, which is also the target that Read writes
    // into.
    if (!data.IsNone())
        ValueTypeOf<float>().Read(&otherwise, data, m_context);
    return otherwise;
}

void ControllerReader::CheckKeys(const DataNode& data, std::initializer_list<std::string_view> known)
{
    // Faults here do not stop the caller, which still reads the keys it knows.
    if (!data.IsMap())
        m_context.Fault(data, "a map is needed here, not " + std::string(data.KindName()));
    for (const DataNode::Entry& entry : data.Entries())
        if (std::find(known.begin(), known.end(), entry.key) == known.end())
            m_context.Fault(entry.value, "'" + entry.key + "' is unknown here");
}

} // namespace engine
