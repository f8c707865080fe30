/*
 * Gives scripted interface tests their steps and the conditions they wait for. A step builds a
 * condition and hands it to WaitFor, which looks at it every few frames until it holds, or throws
 * when time is up. Conditions that take a path search again at each look, so the object may turn
 * up while the step waits. Press by path waits twice, for the object and then for its button,
 * before it sends the click.
 */
#include "devtools/automation/UITest.h"

#include "base/Errors.h"
#include "base/Format.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/controls/Aim.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/Selectable.h"
#include "engine/controls/TextLabel.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/scenes/Scene.h"
#include "engine/time/Time.h"
#include "text/SmartText.h"

#include <algorithm>
#include <optional>

using engine::Routine;
using engine::SceneObject;

namespace ZQ2::Automation
{

namespace
{

/// The first of this name that is switched on, else the first that is not.
SceneObject* Find(std::string_view path)
{
    const std::vector<SceneObject*> found = engine::FindAllByPath(path);
    const auto shown = std::ranges::find_if(found, &SceneObject::ActiveInHierarchy);
    // For [off, on] this gives the second object, for [off, off] the first; null only when nothing
    // was found.
    return shown != found.end() ? *shown : found.empty() ? nullptr : found.front();
}

SceneObject* FindShown(std::string_view path)
{
    SceneObject* found = Find(path);
    return found && found->ActiveInHierarchy() ? found : nullptr;
}

/// None where the object has no text.
std::optional<std::string> TextOn(const SceneObject& object)
{
    // Asked first, so SmartText decides on an object that has both kinds of text.
    if (const auto* smart = object.GetComponent<SmartText>())
        return smart->GetText();
    if (const auto* plain = object.GetComponent<engine::TextLabel>())
        return plain->GetText();
    return std::nullopt;
}

} // namespace

std::string UITest::Condition::ToString() const
{
    // A wait for the scene Menu reads: SceneLoaded 'Menu'.
    return base::Format("{0} '{1}'", m_kind, param);
}

// An empty result means that the label is as expected; Satisfied and ToString both rest on this.
// It uses Find rather than FindShown to tell an inactive label from a missing one.
std::string UITest::LabelTextAppeared::Error() const
{
    const SceneObject* object = Find(objectName);
    if (!object)
        return "Label object " + objectName + " does not exist";
    if (!object->ActiveInHierarchy())
        return "Label object " + objectName + " is inactive";
    const std::optional<std::string> text = TextOn(*object);
    if (!text)
        return "Label object " + objectName + " has no Text attached";
    return *text == param ? std::string()
                          : "Label " + objectName + "\n text expected: " + param + ",\n actual: " + *text;
}

bool UITest::SceneLoaded::Satisfied()
{
    const engine::Scene& active = engine::Scenes::Active();
    return active.Name() == param || active.Path() == param;
}

bool UITest::ObjectAnimationPlaying::Satisfied()
{
    const SceneObject* object = FindShown(objectName);
    const auto* player = object ? object->GetComponent<engine::ClipPlayer>() : nullptr;
    // A missing or inactive object, or one without a player, counts as not playing, so the wait
    // goes on.
    return player && player->IsPlaying(param);
}

bool UITest::ObjectAppeared::Satisfied()
{
    const engine::Component* component = m_type ? engine::FindComponent(*m_type) : nullptr;
    // With a type given, the path is not tried even if no component is found. The object is kept
    // for Found(), which Press reads after its wait.
    o = component ? component->GetObject() : m_type ? nullptr : FindShown(path);
    return static_cast<bool>(o);
}

std::string UITest::ObjectAppeared::ToString() const
{
    return m_type ? Condition::ToString() : "ObjectAppeared(" + path + ")";
}

std::string UITest::ObjectDisappeared::ToString() const
{
    // An empty path is taken as the sign that the condition was made from a type.
    return path.empty() ? Condition::ToString() : "ObjectDisappeared(" + path + ")";
}

std::string UITest::ButtonAccessible::Error() const
{
    if (!button)
        return "Button not found";
    if (!button->GetComponent<engine::Button>())
        return "Object " + button->Name() + " does not have a Button component attached";
    return {};
}

std::string UITest::ButtonAccessible::ToString() const
{
    const std::string error = Error();
    // The name is read only when there is no error, and so only when the button exists.
    return error.empty() ? "Button " + button->Name() + " is accessible" : error;
}

Routine UITest::WaitFor(std::shared_ptr<Condition> condition, Place place)
{
    float elapsed = 0.0f;
    // The first look comes before any frame passes, so a condition that already holds costs no
    // time. The limit is checked only after a failed look, so a wait can run up to ten frames past
    // 240 seconds and still succeed.
    while (!condition->Satisfied())
    {
        if (elapsed > WaitTimeout)
            throw base::Error(base::Format("Operation timed out: {0}\nin {1}, line {2}", condition->ToString(),
                                           place.function_name(), place.line()));
        for (int frame = 0; frame < WaitIntervalFrames; ++frame)
        {
            co_await engine::NextFrame();
            // Unscaled, so the timeout also comes while the game's time stands still.
            elapsed += engine::Time::UnscaledDelta();
        }
    }
}

Routine UITest::LoadScene(std::string scene, Place place)
{
    engine::Scenes::Load(scene);
    // The caller's place is passed on, so a timeout names the line in the script and not this one.
    co_await WaitFor(std::make_shared<SceneLoaded>(scene), place);
}

Routine UITest::AssertLabel(std::string object, std::string text, Place place)
{
    co_await WaitFor(std::make_shared<LabelTextAppeared>(object, text), place);
}

Routine UITest::Press(std::string button, Place place)
{
    const auto appeared = std::make_shared<ObjectAppeared>(button);
    co_await WaitFor(appeared, place);
    co_await Press(appeared->Found(), place);
}

Routine UITest::Press(engine::Ref<SceneObject> button, Place place)
{
    co_await WaitFor(std::make_shared<ButtonAccessible>(button), place);
    engine::Log::Plain("Button pressed: " + button->Name());
    engine::EventSystem::Send<engine::PointerClickHandler>(
        button.get(), [](engine::PointerClickHandler& handler) { handler.PointerClicked({}); });
    // Lets a frame pass before the script's next step.
    co_await engine::NextFrame();
}

} // namespace ZQ2::Automation
