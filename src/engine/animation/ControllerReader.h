#pragma once

#include "engine/animation/AnimatorController.h"

#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{

/// Reads a controller's content. What does not fit is told to the context and left out.
class ControllerReader
{
public:
    ControllerReader(AnimatorController& controller, ReadContext& context)
        : m_controller(controller), m_context(context)
    {}

    void Read(const DataNode& data);

private:
    using Controller = AnimatorController;
    using Condition = Controller::Condition;

    void ReadParameters(const DataNode& data);
    template <typename T>
    void AddParameters(const DataNode& data);
    void AddParameter(const DataNode& at, const std::string& name, Controller::Value initial);

    void ReadLayer(const DataNode& data, std::string name);
    void ReadState(const DataNode& data, Controller::State& state, const std::vector<Controller::State>& states);
    Controller::Motion ReadMotion(const DataNode& data);
    Controller::Motion ReadBlend(const DataNode& data);
    void ReadBehaviours(const DataNode& data, Controller::State& state);

    /// Under each state's name one way there, or a list of them.
    std::vector<Controller::Transition> ReadTransitions(const DataNode& data,
                                                        const std::vector<Controller::State>& states);
    Controller::Transition ReadTransition(const DataNode& data, size_t target);
    /// "Reload & !Locked | Speed > 0.5"
    std::vector<std::vector<Condition>> ReadConditions(const DataNode& data);
    std::optional<Condition> ReadCondition(const DataNode& data, std::string_view text);

    std::optional<size_t> FindParameter(const DataNode& at, std::string_view name);
    float ReadNumber(const DataNode& data, float otherwise);
    void CheckKeys(const DataNode& data, std::initializer_list<std::string_view> known);

    AnimatorController& m_controller;
    ReadContext& m_context;
    float m_fade = 0.0f; // of ways that give none of their own; seconds
};

} // namespace engine
