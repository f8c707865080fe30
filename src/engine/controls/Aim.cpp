/*
 * Finds the pixel where a finger would press a given control, or says in words what stands in the
 * way. FindAllByPath turns a path into objects. Aim::At first rules out controls that would not
 * answer anywhere, then tries points spread over the control until one's topmost graphic passes
 * the press on to it. The check for an EventSystem has to come first, because the later steps use
 * the current one without asking again.
 */
#include "engine/controls/Aim.h"

#include "engine/controls/Canvas.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/Graphic.h"
#include "engine/controls/ScreenBox.h"
#include "engine/controls/Selectable.h"
#include "engine/controls/TouchRelay.h"
#include "engine/device/Screen.h"
#include "engine/scenes/Scene.h"

#include <algorithm>

namespace engine
{

namespace
{

constexpr float FaintestControl = 0.05f;                            // opacity
constexpr float AimedShares[] = {0.5f, 0.25f, 0.75f, 0.05f, 0.95f}; // of a control's width and height

bool IsCalled(const SceneObject& object, std::string_view name)
{
    if (name == object.Name())
        return true;
    // A number counts only active namesakes: of three siblings "Row" whose second is switched off,
    // the third is "Row[2]", as one active namesake stands before it. An object without a parent
    // has no number.
    if (!name.starts_with(object.Name() + '[') || !object.ActiveSelf() || !object.Parent())
        return false;
    const auto isNamesake = [&](const SceneObject* other) {
        return other->ActiveSelf() && other->Name() == object.Name();
    };
    const auto earlier = object.Parent()->Children().first(static_cast<size_t>(object.SiblingIndex()));
    return name == object.Name() + '[' + std::to_string(std::ranges::count_if(earlier, isNamesake) + 1) + ']';
}

bool FitsPath(const SceneObject& object, std::string_view path)
{
    const size_t slash = path.rfind('/');
    if (slash == std::string_view::npos)
        return IsCalled(object, path);
    // The last name must be the object's own; the rest may fit any ancestor, so names can be left
    // out between but not swapped.
    if (IsCalled(object, path.substr(slash + 1)))
        for (const SceneObject* above = object.Parent(); above; above = above->Parent())
            if (FitsPath(*above, path.substr(0, slash)))
                return true;
    return false;
}

template <typename Test>
std::vector<SceneObject*> FindAllWhere(Inactive inactive, Test isMeant)
{
    std::vector<SceneObject*> found;
    for (const Scene* scene : Scenes::All())
        for (const SceneObject* root : scene->Roots())
            root->Visit(inactive, [&](const SceneObject& object) {
                if (isMeant(const_cast<SceneObject&>(object)))
                    found.push_back(const_cast<SceneObject*>(&object));
                return true;
            });
    return found;
}

/// Wherever it lies; empty when it would answer.
std::string_view WhyNotToPress(SceneObject& control)
{
    // Opacities of nested groups multiply: two of 0.2 give 0.04, which is below the limit and
    // counts as hidden.
    if (!control.ActiveInHierarchy() || CanvasGroup::Above(control).alpha < FaintestControl)
        return "is hidden";
    if (!control.GetComponent<PointerDownHandler>())
        return "is no control";
    const auto* selectable = control.GetComponent<Selectable>();
    // A press that another object would receive counts as disabled too. A control without a
    // Selectable is judged by its receiver alone.
    if (!EventSystem::Current() || EventSystem::ReceiverOf<PointerDownHandler>(&control) != &control ||
        (selectable && !(selectable->ActiveAndEnabled() && selectable->IsInteractable())))
        return "is disabled";
    return {};
}

/// Those that lie on the screen, the best first.
std::vector<Vector2> PointsToTry(const SceneObject& control)
{
    const ScreenBox box(control);
    const Vector2 size = box.opposite - box.corner;
    const Rect screen{0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
    std::vector<Vector2> points;
    // Both loops start at 0.5, so the middle comes first: from corner (100, 200) to (300, 240)
    // that is (200, 220), then (150, 220). There are at most 25 points.
    for (const float up : AimedShares)
        for (const float right : AimedShares)
            if (const Vector2 point = box.corner + Vector2(size.x * right, size.y * up); screen.Contains(point))
                points.push_back(point);
    return points;
}

SceneObject* TopmostAt(Vector2 point)
{
    const std::vector<Graphic*> touched = EventSystem::GraphicsAt(point);
    return touched.empty() ? nullptr : TouchRelay::Follow(touched.front()->GetObject(), point);
}

} // namespace

std::vector<SceneObject*> FindAllByPath(std::string_view path)
{
    return FindAllWhere(Inactive::Include, [path](const SceneObject& object) { return FitsPath(object, path); });
}

Aim Aim::At(SceneObject& control)
{
    const auto refuse = [&](std::string_view why) { return Aim{{}, control.Path() + ' ' + std::string(why)}; };
    if (const std::string_view why = WhyNotToPress(control); !why.empty())
        return refuse(why);
    const std::vector<Vector2> points = PointsToTry(control);
    if (points.empty())
        return refuse("is off the screen");
    for (const Vector2 point : points)
        if (EventSystem::ReceiverOf<PointerDownHandler>(TopmostAt(point)) == &control &&
            !EventSystem::Current()->EndsDoubleClick(point, &control))
            return {point, {}};
    // Only the first point, the best of those on the screen, is asked for the reason.
    const SceneObject* cover = TopmostAt(points.front());
    return refuse(cover ? "is covered by " + cover->Path() : "is cut off or takes no touches");
}

Aim Aim::At(std::string_view path)
{
    std::optional<Vector2> point;
    std::string obstacles;
    for (SceneObject* control : FindAllByPath(path))
    {
        // Controls out of reach do no harm as long as one can be pressed: with two called "OK",
        // one of them hidden, the other's point is the answer. The obstacles are told only if none
        // can be pressed.
        const Aim aim = At(*control);
        if (aim.point && point)
            return {{}, "several controls are called " + std::string(path)};
        if (aim.point)
            point = aim.point;
        else
            obstacles += (obstacles.empty() ? "" : "; ") + aim.obstacle;
    }
    if (point)
        return {point, {}};
    return {{}, obstacles.empty() ? "nothing is called " + std::string(path) : obstacles};
}

std::vector<SceneObject*> Aim::ControlsInReach()
{
    return FindAllWhere(Inactive::Skip, [](SceneObject& object) {
        // The handler is looked for first, since At may have to test up to 25 points.
        return object.GetComponent<PointerDownHandler>() && At(object).point;
    });
}

} // namespace engine
