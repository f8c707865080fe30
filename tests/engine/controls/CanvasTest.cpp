/*
 * Checks how canvases gather controls into a picture and how touches find their way back to them.
 * Tests place controls by position and size, let a step rebuild the picture, and then compare
 * corners, counts of graphics or the clicks told. Changes to parents, sorting orders or cameras
 * show up after the next step, so each check of a picture comes after one.
 */
#include "engine/controls/Controls.h"
#include "engine/controls/Mask.h"
#include "engine/picture/Camera.h"

namespace engine::test
{

class CanvasTest : public ControlTest
{
protected:
    // Steps first, so that pending changes reach the picture. An empty picture counts as 0,
    // whatever the canvas still lists.
    size_t Shown(const Canvas& canvas)
    {
        Step();
        return canvas.Picture().Empty() ? 0 : canvas.Graphics().size();
    }
};

TEST_F(CanvasTest, ControlsShowOnTheCanvasToWhichTheyWereMoved)
{
    const Canvas* other = SceneObject::Create("Other")->AddComponent<Canvas>();
    SceneObject* box = SceneObject::Create("box", m_canvas->GetObject());
    box->AddComponent<RectTransform>();
    SceneObject* image = Make({0, 0, 50, 50}, box);
    EXPECT_EQ(Shown(*m_canvas), 1u);
    box->SetParent(other->GetObject());
    EXPECT_EQ(Shown(*m_canvas), 0u);
    EXPECT_EQ(other->Picture().Corners().size(), 4u);
    image->GetComponent<SpriteImage>()->SetColour(Colour::Black());
    Step();
    // Alpha sits in the highest byte, so opaque black is ff followed by zeros.
    EXPECT_EQ(other->Picture().Corners()[0].colour, 0xff000000);
    DestroyNow(box);
    EXPECT_EQ(Shown(*other), 0u);
}

TEST_F(CanvasTest, OfEqualCanvasesTheLaterOneIsOnTopAndTakesTheTouches)
{
    MakeButton("below", {0, 0, 100, 100});
    auto* later = SceneObject::Create("Later")->AddComponent<Canvas>();
    MakeButton("above", {0, 0, 100, 100}, later->GetObject());
    Tap({50, 50});
    EXPECT_EQ(TakeStory(), (Lines{"click above"}));
    // The order outweighs the age: the first canvas now lies above the later one.
    m_canvas->SetSortingOrder(1);
    Tap({20, 20}); // elsewhere, or it would be a double click
    EXPECT_EQ(TakeStory(), (Lines{"click below"}));
}

TEST_F(CanvasTest, CanvasInsideAnotherIsAPartOfItThatCanBeSwitchedOff)
{
    SceneObject* view = Make({100, 100, 100, 100});
    view->AddComponent<Mask>();
    SceneObject* card = Make({50, 0, 100, 100}, view);
    auto* nested = card->AddComponent<Canvas>();
    MakeButton("on the card", {10, 10, 80, 80}, card);
    // The three are the view, the card and the button on it.
    EXPECT_EQ(Shown(*m_canvas), 3u);
    // The card reaches from 150 to 250, but the mask of the view ends at 200. The rightmost corner
    // must therefore lie at 200.
    float right = 0.0f;
    for (const CanvasVertex& corner : m_canvas->Picture().Corners())
        right = std::max(right, m_canvas->Transform().TransformPoint(corner.position).x);
    EXPECT_NEAR(right, 200, 0.1f) << "the mask reaches into it";

    nested->SetEnabled(false);
    EXPECT_EQ(Shown(*m_canvas), 1u);
    // On the button, which covers 160 to 240 by 110 to 190, and left of the edge of the mask.
    Tap({175, 125});
    EXPECT_TRUE(TakeStory().empty());
    nested->SetEnabled(true);
    EXPECT_EQ(Shown(*m_canvas), 3u);
    Tap({175, 125});
    EXPECT_EQ(TakeStory(), (Lines{"click on the card"}));

    nested->SetSortingOrder(5);
    EXPECT_EQ(Shown(*m_canvas), 1u);
    EXPECT_EQ(Shown(*nested), 2u) << "one with an order of its own has a picture of its own";
}

TEST_F(CanvasTest, TouchesFindControlsInTheViewOfACamera)
{
    auto* camera = SceneObject::Create("Camera")->AddComponent<Camera>();
    camera->GetObject()->SetTag("MainCamera");
    camera->Transform().SetPosition({100, 50, -20});
    m_canvas->SetPlace(CanvasPlace::Camera);
    SceneObject* card = Make({100, 100, 200, 200});
    card->AddComponent<Canvas>()->SetSortingOrder(1);
    MakeButton("on the card", {10, 10, 50, 50}, card);
    MakeButton("beside it", {500, 10, 50, 50});
    // Both points are the middles of their buttons: 500 + 25 and 10 + 25 for one, 100 + 10 + 25
    // for the other.
    const auto tapBoth = [&] {
        Step();
        Tap({525, 35});
        Tap({135, 135});
        return TakeStory();
    };
    const Lines both{"click beside it", "click on the card"};
    EXPECT_EQ(tapBoth(), both) << "without its camera it lies on the screen";
    m_canvas->SetCamera(camera);
    EXPECT_EQ(tapBoth(), both);
    camera->SetViewport({0, 0, 0.5f, 1});
    Step();
    // Half of a screen 1000 wide is left, so the canvas shrinks to 500.
    EXPECT_EQ(m_canvas->Rect().Size(), Vector2(500, 500));

    m_canvas->SetPlace(CanvasPlace::World);
    m_canvas->Transform().SetPosition({100, 50, 0});
    m_canvas->Transform().SetRotation({});
    Step();
    // In the world a control has no fixed place on the screen, so its middle is projected through
    // the camera to learn where to tap.
    const Vector3 middle = camera->WorldToScreen(card->Child(0)->Transform().TransformPoint({25, 25, 0}));
    Tap(middle.XY());
    EXPECT_EQ(TakeStory(), (Lines{"click on the card"}));
}

TEST_F(CanvasTest, PictureOutlivesWhatItWasPaintedWith)
{
    auto* sprite = new Sprite(engine::Image(4, 4));
    Make({0, 0, 50, 50})->GetComponent<SpriteImage>()->SetSprite(sprite);
    Step();
    delete sprite;
    Step();
    // The picture still holds its run from before, but the texture in it is empty instead of
    // pointing to the deleted sprite.
    EXPECT_FALSE(m_canvas->Picture().Runs()[0].paint.texture);
}

class Broken : public Graphic
{
    ENGINE_TYPE_PLAIN(Broken, Graphic)
protected:
    void Build(ControlMesh&) override { throw base::InvalidOperationError("nothing to show"); }
};

// The exception costs one error line and the one control. The mark for a running rebuild must be
// taken back as well.
TEST_F(CanvasTest, ControlThatCannotBeBuiltLeavesTheOthersAlone)
{
    SceneObject::Create("broken", m_canvas->GetObject())->AddComponent<Broken>();
    Make({0, 0, 50, 50});
    Step();
    EXPECT_EQ(m_canvas->Picture().Corners().size(), 4u);
    EXPECT_EQ(m_errors.size(), 1u);
    EXPECT_FALSE(Graphic::InRebuild());
}

} // namespace engine::test
