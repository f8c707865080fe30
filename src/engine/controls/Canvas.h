#pragma once

#include "base/Enum.h"
#include "engine/animation/AnimatedComponent.h"
#include "engine/controls/RectTransform.h"
#include "engine/maths/Geometry.h"
#include "engine/objects/Component.h"
#include "engine/picture/CanvasPicture.h"
#include "engine/picture/drawing/RenderWorld.h"

#include <optional>
#include <vector>

namespace engine
{

class Camera;
class Graphic;

enum class CanvasPlace
{
    Screen, // over everything, in the screen's pixels
    Camera, // fills the view of a camera, at a distance from it
    World,  // where its object stands
};
ENUM_NAMES(CanvasPlace, Screen, Camera, World)

/// The surface that controls below it are drawn on, in the order of the tree: what comes later covers what comes
/// before.
///
/// One inside another shares its place, camera and scale. It is a part of the other's picture that can be switched off
/// as a whole, unless it has a sorting order of its own, by which it then covers all the rest or lies below it.
class Canvas final : public Component
{
    ENGINE_TYPE(Canvas, Component)

public:
    ~Canvas() override;

    CanvasPlace Place() const { return m_place; }
    void SetPlace(CanvasPlace place);
    void SetCamera(Camera* camera);
    /// Higher ones cover lower ones, and among equals the later ones the earlier ones.
    void SetSortingOrder(int order);

    /// Whether ordinary touches reach its controls; EventSystem::GraphicsAt asks one canvas all the same.
    bool TakesTouches() const;
    void SetTakesTouches(bool takes) { m_takesTouches = takes; }

    /// Pixels of the screen for one unit of the canvas.
    float ScaleFactor() const { return Root().m_scaleFactor; }
    void SetScaleFactor(float factor);

    /// Where a point of the screen lies on the canvas, in its own space; none when its camera does not see it there.
    std::optional<Vector2> PointOnCanvas(Vector2 screenPosition) const;
    /// The same in the space of a control.
    static std::optional<Vector2> PointIn(const RectTransform& control, Vector2 screenPosition);

    /// The outermost canvas around this one, or itself.
    const Canvas& Root() const;
    /// The canvas in whose picture this one shows: itself, or one around it.
    const Canvas& Surface() const;
    bool IsSurface() const { return &Surface() == this; }
    /// Whether no camera shows it.
    bool IsOnScreen() const;
    /// Through whose eyes the player sees it; none on the screen.
    Camera* SeenBy() const;
    /// All graphics of a surface that are switched on, in drawing order.
    const std::vector<Graphic*>& Graphics() const;
    const CanvasPicture& Picture() const { return m_picture; }
    RectTransform& Rect() const;

    /// The nearest canvas on the object or above it.
    static Canvas* Of(const SceneObject& object);
    /// All that are switched on, those from the top first.
    static std::vector<Canvas*> SurfacesFromTheTop();
    /// Something in the tree below the object's canvas came, went or changed its place.
    static void OrderChanged(const SceneObject& object);
    /// The picture must be put together anew.
    void PictureChanged() const { Surface().m_pictureChanged = true; }
    static const std::vector<Canvas*>& All();

    /// Fits to the screen, once per frame before the layout; then draws what changed.
    void Fit();
    void Draw();

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    const Canvas* Around() const;
    void TellCanvases() const;
    bool IsShown() const;
    void CollectGraphics(const SceneObject& object) const;
    bool AnythingMoved() const;
    void Hide();

    CanvasPlace m_place = CanvasPlace::Screen;
    Ref<Camera> m_camera;
    float m_planeDistance = 1.0f; // metres
    int m_sortingOrder = 0;
    float m_scaleFactor = 1.0f;
    bool m_takesTouches = true;

    mutable std::vector<Graphic*> m_graphics;
    mutable bool m_orderChanged = true;
    mutable bool m_pictureChanged = true;
    CanvasPicture m_picture;
    RenderCanvas m_shown;
    bool m_listed = false;
};

enum class ScaleMode
{
    ConstantPixels,
    WithScreen,   // the reference size fits the screen
    ConstantSize, // by the screen's dots per inch
};
ENUM_NAMES(ScaleMode, ConstantPixels, WithScreen, ConstantSize)

/// How the reference size fits a screen of other proportions.
enum class ScreenMatch
{
    Share,   // see m_matchHeight
    Inside,  // all of it shows
    Outside, // it covers the screen
};
ENUM_NAMES(ScreenMatch, Share, Inside, Outside)

/// Chooses a canvas's scale, so that an interface drawn for one screen fits all.
class CanvasScaler : public Component
{
    ENGINE_TYPE(CanvasScaler, Component)

public:
    /// The step that games replace.
    virtual void Scale();

protected:
    void OnEnable() override { Scale(); }
    void OnUpdate() override { Scale(); }
    void SetScaleFactor(float factor);

    ScaleMode m_mode = ScaleMode::WithScreen;
    Vector2 m_referenceSize{1280, 720};
    ScreenMatch m_match = ScreenMatch::Share;
    float m_matchHeight = 1.0f; // 0: the width fits, 1: the height does
    float m_factor = 1.0f;      // for constant pixels
    float m_leastHeight = 0.0f; // units that fit into the safe area whatever the scale asks for; 0: no limit
};

/// Opacity and reach of a whole part of the interface.
class CanvasGroup final : public Component, public AnimatedComponent
{
    ENGINE_TYPE(CanvasGroup, Component)

public:
    float Alpha() const { return m_alpha; }
    void SetAlpha(float alpha);
    void SetInteractable(bool interactable);
    bool BlocksTouches() const { return m_blocksTouches; }
    void SetBlocksTouches(bool blocks) { m_blocksTouches = blocks; }

    struct Sum
    {
        float alpha = 1.0f;
        bool interactable = true;
        bool blocksTouches = true;
    };
    /// What all groups on the object and above it make together.
    static Sum Above(const SceneObject& object);

    void OnFieldsAnimated() override { OnEnable(); }

protected:
    void OnEnable() override;
    void OnDisable() override { OnEnable(); }

private:
    void AlphaChanged() const;
    void InteractableChanged() const;

    float m_alpha = 1.0f;
    bool m_interactable = true;
    bool m_blocksTouches = true;
    bool m_ignoreParents = false;
};

} // namespace engine
