#pragma once

#include "engine/objects/Component.h"
#include "engine/types/Type.h"

#include <functional>
#include <memory>
#include <source_location>
#include <string>
#include <string_view>

namespace ZQ2::Automation
{

/// A script that works the interface as a player would, and fails when what it waits for does not come. The steps are
/// awaited one after the other; AutomationManager plays whole lists of such tests.
///
///     engine::Routine ArmoryTest::StartRun()
///     {
///         co_await Press("Frame/Armory");
///         co_await AssertLabel("ArmoryWeaponSelect/Heading", "ARMORY");
///     }
class UITest : public engine::Component
{
    ENGINE_TYPE_PLAIN(UITest, engine::Component)

public:
    static constexpr float WaitTimeout = 240.0f;  // seconds, unscaled
    static constexpr int WaitIntervalFrames = 10; // between two looks at a condition

    virtual engine::Routine StartRun() = 0;

    // What a test can wait for. Paths are those of engine::FindAllByPath.

    class Condition
    {
    public:
        virtual ~Condition() = default;
        virtual bool Satisfied() = 0;
        /// What is missing, for whoever reads that it did not come.
        virtual std::string ToString() const;

    protected:
        Condition(std::string_view kind, std::string param, std::string object = {})
            : param(std::move(param)), objectName(std::move(object)), m_kind(kind)
        {}

        std::string param;
        std::string objectName;

    private:
        std::string_view m_kind;
    };

    class LabelTextAppeared : public Condition
    {
    public:
        LabelTextAppeared(std::string object, std::string text)
            : Condition("LabelTextAppeared", std::move(text), std::move(object))
        {}
        bool Satisfied() override { return Error().empty(); }
        std::string ToString() const override { return Error(); }

    private:
        std::string Error() const;
    };

    class SceneLoaded : public Condition
    {
    public:
        explicit SceneLoaded(std::string scene) : Condition("SceneLoaded", std::move(scene)) {}
        bool Satisfied() override;
    };

    class ObjectAnimationPlaying : public Condition
    {
    public:
        ObjectAnimationPlaying(std::string object, std::string clip)
            : Condition("ObjectAnimationPlaying", std::move(clip), std::move(object))
        {}
        bool Satisfied() override;
    };

    /// One of this name, or one that carries a component of this type.
    class ObjectAppeared : public Condition
    {
    public:
        explicit ObjectAppeared(std::string path) : Condition("ObjectAppeared", {}), path(std::move(path)) {}
        explicit ObjectAppeared(const engine::Type& type) : Condition("ObjectAppeared", {}), m_type(&type) {}
        bool Satisfied() override;
        std::string ToString() const override;
        const engine::Ref<engine::SceneObject>& Found() const { return o; }

    private:
        std::string path;
        const engine::Type* m_type = nullptr;
        engine::Ref<engine::SceneObject> o;
    };

    class ObjectDisappeared : public Condition
    {
    public:
        explicit ObjectDisappeared(std::string path)
            : Condition("ObjectDisappeared", {}), path(path), m_object(std::move(path))
        {}
        explicit ObjectDisappeared(const engine::Type& type) : Condition("ObjectDisappeared", {}), m_object(type) {}
        bool Satisfied() override { return !m_object.Satisfied(); }
        std::string ToString() const override;

    private:
        std::string path;
        ObjectAppeared m_object;
    };

    class BoolCondition : public Condition
    {
    public:
        /// The name tells what the function asks.
        BoolCondition(std::string name, std::function<bool()> getter)
            : Condition("BoolCondition", std::move(name)), _getter(std::move(getter))
        {}
        bool Satisfied() override { return _getter && _getter(); }
        std::string ToString() const override { return "BoolCondition(" + param + ")"; }

    private:
        std::function<bool()> _getter;
    };

    class ButtonAccessible : public Condition
    {
    public:
        explicit ButtonAccessible(engine::Ref<engine::SceneObject> object)
            : Condition("ButtonAccessible", {}), button(object)
        {}
        bool Satisfied() override { return Error().empty(); }
        std::string ToString() const override;

    private:
        std::string Error() const;

        engine::Ref<engine::SceneObject> button;
    };

protected:
    using Place = std::source_location; // in the script: part of the error when a step fails

    engine::Routine WaitFor(std::shared_ptr<Condition> condition, Place place = Place::current());
    engine::Routine LoadScene(std::string scene, Place place = Place::current());
    engine::Routine AssertLabel(std::string object, std::string text, Place place = Place::current());
    engine::Routine Press(std::string button, Place place = Place::current());
    engine::Routine Press(engine::Ref<engine::SceneObject> button, Place place = Place::current());
};

/// Keeps the place of a test that plays a run of the second stage. It plays nothing.
class SecondStageRunTest : public UITest
{
    ENGINE_TYPE_PLAIN(SecondStageRunTest, UITest)

public:
    engine::Routine StartRun() override { co_await engine::NextFrame(); }
};

} // namespace ZQ2::Automation
