/*
 * Draws interface graphics into pictures and converts screen positions to positions on a canvas. A
 * canvas nested in another with sorting order 0 is drawn by the one around it; the others are
 * surfaces with a picture of their own. Changes of order set a flag on the surface; Draw then lets
 * Graphics collect anew, and redraws if the picture is out of date or a graphic moved.
 * CanvasScaler picks the factor by which Fit sizes a root canvas, and CanvasGroup sums up opacity
 * and whether controls answer for all that lies below it.
 */
#include "engine/controls/Canvas.h"

#include "base/Sort.h"
#include "engine/controls/Graphic.h"
#include "engine/controls/Mask.h"
#include "engine/controls/Selectable.h"
#include "engine/device/Screen.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Picture.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>
#include <cmath>
#include <tuple>

namespace engine
{

namespace
{

// The enabled ones, in the order in which they were enabled; the list does not own them.
std::vector<Canvas*> g_canvases;

} // namespace

void Canvas::Describe(TypeBuilder<Canvas>& type)
{
    type.Field("place", &Canvas::m_place)
        .Field("camera", &Canvas::m_camera)
        .Field("planeDistance", &Canvas::m_planeDistance)
        .Field("sortingOrder", &Canvas::m_sortingOrder)
        .Field("scaleFactor", &Canvas::m_scaleFactor)
        .Field("takesTouches", &Canvas::m_takesTouches)
        .ExecutionOrder(-30500);
}

Canvas::~Canvas()
{
    std::erase(g_canvases, this);
    // Picture goes on using m_shown after Add, so it has to be taken off before the member is
    // gone.
    if (m_listed)
        Picture::Remove(m_shown);
}

const std::vector<Canvas*>& Canvas::All()
{
    return g_canvases;
}

void Canvas::OnEnable()
{
    g_canvases.push_back(this);
    TellCanvases();
    Fit();
}

void Canvas::OnDisable()
{
    std::erase(g_canvases, this);
    Hide();
    TellCanvases();
}

void Canvas::TellCanvases() const
{
    // Both surfaces have to collect anew. When the order goes from 0 to 5, Surface() is already
    // this canvas, while the one around it still lists the graphics that it has to give up.
    Surface().m_orderChanged = true;
    if (const Canvas* around = Around())
        around->Surface().m_orderChanged = true;
}

void Canvas::Hide()
{
    if (m_listed)
        Picture::Remove(m_shown);
    m_listed = false;
    m_picture.Clear();
    // No pointers to graphics are kept while hidden, as they may be destroyed meanwhile; the flag
    // below makes Graphics fill the list again.
    m_graphics.clear();
    m_orderChanged = true;
}

Canvas* Canvas::Of(const SceneObject& object)
{
    return object.GetComponentInParents<Canvas>(Inactive::Include);
}

void Canvas::OrderChanged(const SceneObject& object)
{
    if (const Canvas* canvas = Of(object))
        canvas->Surface().m_orderChanged = true;
}

const Canvas* Canvas::Around() const
{
    const SceneObject* parent = GetObject()->Parent();
    return parent ? Of(*parent) : nullptr;
}

const Canvas& Canvas::Root() const
{
    const Canvas* around = Around();
    return around ? around->Root() : *this;
}

const Canvas& Canvas::Surface() const
{
    // With A around B around C around D and orders 0, 0, 3, 0, the surface of B is A, and that of
    // D is C. The outermost canvas is a surface whatever its order.
    const Canvas* around = m_sortingOrder == 0 ? Around() : nullptr;
    return around ? around->Surface() : *this;
}

bool Canvas::IsOnScreen() const
{
    const Canvas& root = Root();
    // The root decides for all canvases in it. One meant for a camera that has none is treated as
    // lying on the screen.
    return root.m_place == CanvasPlace::Screen || (root.m_place == CanvasPlace::Camera && !root.m_camera);
}

Camera* Canvas::SeenBy() const
{
    if (IsOnScreen())
        return nullptr;
    Camera* camera = Root().m_camera.get();
    return camera ? camera : Camera::Main();
}

bool Canvas::TakesTouches() const
{
    const Canvas* around = Around();
    return m_takesTouches && (!around || around->TakesTouches());
}

bool Canvas::IsShown() const
{
    const Canvas* around = Around();
    return ActiveAndEnabled() && (!around || around->IsShown());
}

std::vector<Canvas*> Canvas::SurfacesFromTheTop()
{
    // Newest first, and the stable sort leaves it so among equals.
    std::vector<Canvas*> surfaces(g_canvases.rbegin(), g_canvases.rend());
    std::erase_if(surfaces, [](const Canvas* canvas) { return !canvas->IsSurface() || !canvas->IsShown(); });
    const auto height = [](const Canvas* canvas) {
        const Camera* camera = canvas->SeenBy();
        const bool inFront = canvas->Root().m_place != CanvasPlace::World;
        // Tuples compare from the left, and having no camera ranks highest, so a screen canvas of
        // order 0 comes before a camera's of order 100.
        return std::tuple(!camera, camera ? camera->Depth() : 0.0f, inFront, canvas->m_sortingOrder);
    };
    base::StableSort(surfaces, [&](const Canvas* a, const Canvas* b) { return height(a) > height(b); });
    return surfaces;
}

void Canvas::SetSortingOrder(int order)
{
    if (m_sortingOrder == order)
        return;
    m_sortingOrder = order;
    TellCanvases();
}

void Canvas::SetPlace(CanvasPlace place)
{
    m_place = place;
    Fit();
}

void Canvas::SetCamera(Camera* camera)
{
    m_camera = camera;
}

RectTransform& Canvas::Rect() const
{
    return *GetObject()->GetOrAddComponent<RectTransform>();
}

void Canvas::SetScaleFactor(float factor)
{
    // Fit divides by the factor, so it must not reach 0.
    m_scaleFactor = std::max(factor, 1e-3f);
    for (Graphic* graphic : GetObject()->GetComponentsInChildren<Graphic>())
        graphic->MarkAll(); // letters are measured and drawn for the size that they have on the screen
    Fit();
}

void Canvas::Fit()
{
    // One in the world keeps the size and place it has, and a nested one follows its root.
    if (m_place == CanvasPlace::World || &Root() != this)
        return;
    const Camera* camera = m_place == CanvasPlace::Camera ? m_camera.get() : nullptr;
    const Vector2 pixels = camera ? (camera->ViewportToScreen({1, 1, 0}) - camera->ViewportToScreen({0, 0, 0})).XY()
                                  : Vector2(static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height()));
    RectTransform& rect = Rect();
    // 1920 x 1080 pixels at a factor of 1.5 give 1280 x 720 units; the scale of 1.5 below brings
    // them back to pixels.
    rect.SetSizeDelta(pixels / m_scaleFactor);

    Vector3 position = Vector3(pixels * rect.Pivot());
    Quaternion rotation;
    float scale = m_scaleFactor;
    if (camera)
    {
        // The height that the camera sees at that distance, shared among its pixels, is the size
        // of one pixel: 10 units over 1000 pixels at a factor of 2 give a scale of 0.02, and 500
        // canvas units fill the view.
        const Vector3 low = camera->ViewportToWorld({0.5f, 0, m_planeDistance});
        const Vector3 high = camera->ViewportToWorld({0.5f, 1, m_planeDistance});
        position = camera->ViewportToWorld({rect.Pivot().x, rect.Pivot().y, m_planeDistance});
        rotation = camera->Transform().Rotation();
        scale = Distance(low, high) / pixels.y * m_scaleFactor;
    }
    // Written only when it differs: whatever lies below would count as moved.
    engine::Transform& transform = Transform();
    if (!(transform.Position() == position && transform.Rotation() == rotation &&
          std::fabs(transform.LocalScale().x - scale) < 1e-7f))
    {
        transform.SetLocalScale({scale, scale, scale});
        transform.SetPositionAndRotation(position, rotation);
    }
}

std::optional<Vector2> Canvas::PointOnCanvas(Vector2 screenPosition) const
{
    if (IsOnScreen())
        return Transform().InverseTransformPoint(Vector3(screenPosition)).XY();
    const Camera* camera = SeenBy();
    if (!camera)
        return std::nullopt;
    const Ray ray = camera->ScreenToRay(screenPosition);
    const Vector3 normal = Transform().Forward();
    // Where the ray meets the canvas's plane: 10 away along the normal with a slant of 0.5 is 20
    // along the ray. A ray almost parallel to the plane would divide by nearly 0, and a negative
    // result lies behind the ray's origin.
    const float towards = Dot(normal, ray.direction);
    const float distance = Dot(normal, Transform().Position() - ray.origin);
    if (std::fabs(towards) < 1e-6f || distance / towards < 0.0f)
        return std::nullopt;
    return Transform().InverseTransformPoint(ray.At(distance / towards)).XY();
}

std::optional<Vector2> Canvas::PointIn(const RectTransform& control, Vector2 screenPosition)
{
    const Canvas* canvas = Of(*control.GetObject());
    const auto point = canvas ? canvas->PointOnCanvas(screenPosition) : std::nullopt;
    if (!point)
        return std::nullopt;
    // The point is in the canvas's units, and the control may be scaled or turned differently, so
    // the way leads through the world.
    const Vector3 world = canvas->Transform().TransformPoint(Vector3(*point));
    return control.Transform().InverseTransformPoint(world).XY();
}

void Canvas::CollectGraphics(const SceneObject& object) const
{
    if (!object.ActiveInHierarchy())
        return;
    for (Graphic* graphic : object.GetComponents<Graphic>())
        if (graphic->Enabled())
            m_graphics.push_back(graphic);
    // Parents come before children and earlier siblings before later ones, and Draw keeps that
    // order. A nested canvas that is disabled or has an order of its own is left out with all
    // below it.
    for (const SceneObject* child : object.Children())
    {
        const Canvas* nested = child->GetComponent<Canvas>();
        if (!nested || (nested->Enabled() && nested->m_sortingOrder == 0))
            CollectGraphics(*child);
    }
}

const std::vector<Graphic*>& Canvas::Graphics() const
{
    if (m_orderChanged)
    {
        m_orderChanged = false;
        // A new list needs a new picture, even if nothing moved.
        m_pictureChanged = true;
        m_graphics.clear();
        if (Enabled())
            CollectGraphics(*GetObject());
    }
    return m_graphics;
}

bool Canvas::AnythingMoved() const
{
    return std::any_of(m_graphics.begin(), m_graphics.end(), [](const Graphic* graphic) { return graphic->Moved(); });
}

void Canvas::Draw()
{
    if (!IsSurface() || !IsShown())
        return Hide();
    const std::vector<Graphic*>& graphics = Graphics();
    if (m_pictureChanged || AnythingMoved())
    {
        m_pictureChanged = false;
        m_picture.Clear();
        // The picture is kept in the canvas's own coordinates; m_shown.placement puts it in the
        // world.
        const Matrix4 worldToCanvas = Transform().WorldToLocal();
        const SceneObject* maskedParent = nullptr;
        Mask::Reach reach;
        for (Graphic* graphic : graphics)
        {
            if (const SceneObject* parent = graphic->GetObject()->Parent(); parent != maskedParent)
            {
                reach = Mask::Above(*graphic->GetObject(), worldToCanvas); // siblings share it
                maskedParent = parent;
            }
            graphic->Draw(m_picture, worldToCanvas, reach);
        }
    }

    // Filled on each call, though added once: Picture keeps looking at the same record.
    m_shown.picture = &m_picture;
    m_shown.onScreen = IsOnScreen();
    m_shown.camera = m_shown.onScreen ? nullptr : Root().m_camera.get();
    m_shown.inFront = Root().m_place != CanvasPlace::World;
    m_shown.placement = Transform().LocalToWorld();
    m_shown.order = m_sortingOrder;
    m_shown.layer = static_cast<uint8_t>(Root().GetObject()->Layer());
    if (!m_listed)
        Picture::Add(m_shown);
    m_listed = true;
}

void CanvasScaler::Describe(TypeBuilder<CanvasScaler>& type)
{
    type.Field("mode", &CanvasScaler::m_mode)
        .Field("referenceSize", &CanvasScaler::m_referenceSize)
        .Field("match", &CanvasScaler::m_match)
        .Field("matchHeight", &CanvasScaler::m_matchHeight)
        .Field("factor", &CanvasScaler::m_factor)
        .Field("leastHeight", &CanvasScaler::m_leastHeight)
        .ExecutionOrder(-30400);
}

void CanvasScaler::SetScaleFactor(float factor)
{
    if (m_leastHeight > 0.0f)
    {
        // At least m_leastHeight units have to fit into the safe part of the height: 1000 pixels
        // of which 0.9 are safe, with 600 units wanted, allow a factor of 900 / 600 = 1.5 at most.
        const float safeShare = Screen::SafeArea().height / static_cast<float>(Screen::DeviceHeight());
        factor = std::min(factor, static_cast<float>(Screen::Height()) * safeShare / m_leastHeight);
    }
    Canvas* canvas = GetComponent<Canvas>();
    if (canvas && std::fabs(canvas->ScaleFactor() - factor) > 1e-6f)
        canvas->SetScaleFactor(factor);
}

void CanvasScaler::Scale()
{
    constexpr float ReferenceDotsPerInch = 96.0f;
    if (m_mode == ScaleMode::ConstantPixels)
        return SetScaleFactor(m_factor);
    if (m_mode == ScaleMode::ConstantSize)
        return SetScaleFactor(Screen::DotsPerInch() / ReferenceDotsPerInch * m_factor);
    // Between the two fits in proportion, so that half way a screen twice as wide and half as high counts as equal.
    const float width = std::log2(static_cast<float>(Screen::Width()) / m_referenceSize.x);
    const float height = std::log2(static_cast<float>(Screen::Height()) / m_referenceSize.y);
    // Twice the reference width and half its height give logarithms of 1 and -1: Inside takes 2^-1
    // = 0.5, Outside 2, and half way 2^0 = 1.
    SetScaleFactor(std::exp2(m_match == ScreenMatch::Inside    ? std::min(width, height)
                             : m_match == ScreenMatch::Outside ? std::max(width, height)
                                                               : width + (height - width) * m_matchHeight));
}

void CanvasGroup::Describe(TypeBuilder<CanvasGroup>& type)
{
    type.Field("alpha", &CanvasGroup::m_alpha)
        .Field("interactable", &CanvasGroup::m_interactable)
        .Field("blocksTouches", &CanvasGroup::m_blocksTouches)
        .Field("ignoreParents", &CanvasGroup::m_ignoreParents)
        .Method("set_alpha", &CanvasGroup::SetAlpha)
        .Method("set_interactable", &CanvasGroup::SetInteractable)
        .Method("set_blocksTouches", &CanvasGroup::SetBlocksTouches);
}

void CanvasGroup::OnEnable()
{
    AlphaChanged();
    InteractableChanged();
}

void CanvasGroup::AlphaChanged() const
{
    // The canvas above may draw what lies in the group, while canvases below may be surfaces with
    // pictures of their own, so both are told.
    if (const Canvas* canvas = Canvas::Of(*GetObject()))
        canvas->PictureChanged();
    for (const Canvas* nested : GetObject()->GetComponentsInChildren<Canvas>())
        nested->PictureChanged();
}

void CanvasGroup::InteractableChanged() const
{
    for (Selectable* selectable : GetObject()->GetComponentsInChildren<Selectable>())
        selectable->GroupChanged();
}

void CanvasGroup::SetAlpha(float alpha)
{
    if (m_alpha == alpha)
        return;
    m_alpha = alpha;
    AlphaChanged();
}

void CanvasGroup::SetInteractable(bool interactable)
{
    if (m_interactable == interactable)
        return;
    m_interactable = interactable;
    InteractableChanged();
}

CanvasGroup::Sum CanvasGroup::Above(const SceneObject& object)
{
    Sum sum;
    // The object's own group counts too. Alpha 0.5 inside 0.5 gives 0.25; if the inner group
    // ignores parents, it is still counted itself, and the result is 0.5. A disabled group is
    // passed over, and its m_ignoreParents with it.
    for (const SceneObject* above = &object; above; above = above->Parent())
        if (const CanvasGroup* group = above->GetComponent<CanvasGroup>(); group && group->Enabled())
        {
            sum.alpha *= group->m_alpha;
            sum.interactable &= group->m_interactable;
            sum.blocksTouches &= group->m_blocksTouches;
            if (group->m_ignoreParents)
                break;
        }
    return sum;
}

} // namespace engine
