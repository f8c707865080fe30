/*
 * Gives engine tests a component that records its callbacks and a fixture that runs a bare engine.
 * Each Probe appends lines to one shared story, which a test empties with TakeStory and compares
 * with the order it expects. EngineTest clears the story at the start and collects logged errors
 * while the test runs.
 */
#pragma once

#include "engine/Engine.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"

#include "base/Errors.h"

#include <gtest/gtest.h>

#include <string>
#include <vector>

namespace engine::test
{

/// What happened, in order; probes and tests write here.
inline std::vector<std::string>& Story()
{
    static std::vector<std::string> story;
    return story;
}

inline std::vector<std::string> TakeStory()
{
    // Hands over the lines and leaves an empty story, so the next call returns only what happened
    // since.
    return std::exchange(Story(), {});
}

using Lines = std::vector<std::string>;

/// Tells every callback it gets, under its object's name.
class Probe : public Component
{
    ENGINE_TYPE(Probe, Component)

public:
    // An object called Lamp writes "Lamp.update", for example.
    void Tell(const std::string& what) { Story().push_back(Name() + "." + what); }
    void Hear(std::string text) { Tell("heard " + text); }

    int m_number = 0;
    std::string m_text;
    Ref<Probe> m_other;
    Ref<SceneObject> m_target;
    std::vector<Ref<SceneObject>> m_targets;
    std::function<void(Probe&)> m_onCreate; // not described: copies start without
    std::function<void(Probe&)> m_onUpdate;

protected:
    void OnCreate() override
    {
        Tell("create");
        // Calling an empty std::function throws, so it is tested first.
        if (m_onCreate)
            m_onCreate(*this);
    }
    void OnEnable() override { Tell("enable"); }
    void OnStart() override { Tell("start"); }
    void OnUpdate() override
    {
        Tell("update");
        if (m_onUpdate)
            m_onUpdate(*this);
    }
    void OnLateUpdate() override { Tell("late"); }
    void OnDisable() override { Tell("disable"); }
    void OnDestroy() override { Tell("destroy"); }
};

inline void Probe::Describe(TypeBuilder<Probe>& type)
{
    type.Field("m_number", &Probe::m_number)
        .Field("m_text", &Probe::m_text)
        .Field("m_other", &Probe::m_other)
        .Field("m_target", &Probe::m_target)
        .Field("m_targets", &Probe::m_targets)
        .Method("Hear", &Probe::Hear);
}

/// An engine without picture, sound or device clock, and the errors it logged.
class EngineTest : public testing::Test
{
protected:
    EngineTest()
    {
        // Members are built before this body runs, so whatever the engine or an earlier test wrote
        // is dropped here.
        TakeStory();
        Log::SetEcho(false);
        m_listener = Log::AddListener(Log::Thread::Any, [this](const LogLine& line) {
            if (line.type >= LogType::Error)
                m_errors.push_back(line.text);
        });
    }
    // The listener holds a pointer to this fixture, so it has to go before the members do. The
    // engine is destroyed after this body, and errors from then are no longer collected.
    ~EngineTest() override { Log::RemoveListener(m_listener); }

    // At the default of 0.02 seconds, 50 frames make one second of engine time.
    void Step(int frames = 1, float seconds = 0.02f)
    {
        for (int i = 0; i < frames; ++i)
            m_engine.Step(seconds);
    }
    static Probe* MakeProbe(const std::string& name, SceneObject* parent = nullptr)
    {
        return SceneObject::Create(name, parent)->AddComponent<Probe>();
    }

    std::vector<std::string> m_errors;
    Engine m_engine{EngineSettings{}};

private:
    int m_listener = 0;
};

} // namespace engine::test
