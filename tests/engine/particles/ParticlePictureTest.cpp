/*
 * Draws small scenes with particles and trails and checks single pixels of the result, so the
 * tests cover what reaches the picture. Each test sets up one object before an eye that looks
 * along z from the origin, and Step yields the next image. The view is twice as wide as the
 * distance, so at z = 2 a point x lands on pixel 32 + 16x. Fields such as m_thinWithin are written
 * through the component's type information.
 */
#include "engine/picture/SceneFixture.h"

#include "engine/particles/ParticleSystem.h"
#include "engine/particles/TrailRenderer.h"
#include "engine/picture/drawing/DrawList.h"

using namespace engine;
using test::At;
using test::Seen;

using ParticlesInPicture = test::PictureOfScene;

// Emission at 50 a second for 0.2 seconds gives about ten particles, yet one draw has to do for
// them.
TEST_F(ParticlesInPicture, MayShowMeshesInTheirOwnColours)
{
    Mesh white;
    white.SetData(test::Square(0x00ffffff));
    SceneObject* object = SceneObject::Create("Gibs");
    object->Transform().SetPosition({0, 0, 2});
    ParticleSystem* gibs = object->AddComponent<ParticleSystem>();
    gibs->SetSharedMesh(&white);
    gibs->SetStartColour(Colour(0, 1, 0));
    gibs->SetStartSpeed({0, 0});
    gibs->SetStartSize({2, 2});
    gibs->SetEmissionRate(50);
    gibs->Advance(0.2f);

    EXPECT_EQ(At(Step(), 32, 32), Seen::Green);
    EXPECT_TRUE(gibs->IsVisible());
    EXPECT_EQ(Picture::Counters().draws, 1u) << "all in one go";
    object->Transform().SetPosition({0, 0, -9});
    // Particles stay where they were born unless their space is local, so without this the old
    // ones at z = 2 would still be in view.
    gibs->Clear();
    gibs->Advance(0.2f);
    EXPECT_EQ(At(Step(), 32, 32), Seen::Nothing);
    EXPECT_FALSE(gibs->IsVisible());
}

TEST_F(ParticlesInPicture, BeforeTheEyeMeshesShrinkAndSpritesFade)
{
    SceneObject* object = SceneObject::Create("Confetti");
    ParticleSystem* confetti = object->AddComponent<ParticleSystem>();
    // A reference into the live component: later assignments to it act on the next picture without
    // another lookup.
    float& thinWithin = *static_cast<float*>(confetti->GetType().FindField("m_thinWithin")->In(confetti));
    confetti->SetStartSpeed({0, 0});
    const auto showAt = [&](float distance) {
        object->Transform().SetPosition({0, 0, distance});
        // Growing with the distance keeps the apparent size equal, so a difference between
        // pictures comes from thinning alone.
        confetti->SetStartSize({2 * distance, 2 * distance}); // as wide as the picture
        confetti->Advance(0.2f, ParticleSystem::Reach::Own, true);
        return Step();
    };
    confetti->SetSharedMesh(&m_red);
    EXPECT_EQ(At(showAt(1.0f), 10, 32), Seen::Red);
    thinWithin = 4.0f;
    const Image small = showAt(1.0f);
    EXPECT_EQ(At(small, 32, 32), Seen::Red);
    EXPECT_EQ(At(small, 10, 32), Seen::Nothing);

    // Without a mesh the particles are sprites. They show at 3 and vanish at 0.25, and the last
    // check, with thinning off, proves that nearness alone does not hide them.
    confetti->SetSharedMesh(nullptr);
    EXPECT_NE(At(showAt(3.0f), 32, 32), Seen::Nothing);
    EXPECT_EQ(At(showAt(0.25f), 32, 32), Seen::Nothing);
    thinWithin = 0.0f;
    EXPECT_NE(At(showAt(0.25f), 32, 32), Seen::Nothing);
}

TEST_F(ParticlesInPicture, TrailsShowWhereThingsWereLately)
{
    SceneObject* star = SceneObject::Create("Star");
    TrailRenderer* trail = star->AddComponent<TrailRenderer>();
    trail->SetLifetime(0.2f);
    for (int i = 0; i <= 8; ++i)
    {
        star->Transform().SetPosition({-1.0f + 0.25f * static_cast<float>(i), 0, 2});
        Step();
    }
    const Image moving = Step();
    // Pixel 40 is x = 0.5, passed a few steps ago; eight pixels off the path there is no light.
    EXPECT_NE(At(moving, 40, 32), Seen::Nothing);
    EXPECT_EQ(At(moving, 40, 40), Seen::Nothing);
    for (int i = 0; i < 12; ++i)
        Step();
    EXPECT_EQ(At(Step(), 40, 32), Seen::Nothing) << "it has caught up";

    // Pixel 32 lies midway between the old place at x = 1 and the new one at -1, so a trail that
    // kept its old points would cross it.
    star->Transform().SetPosition({-1, 0, 2});
    star->SetActive(false);
    star->SetActive(true);
    Step();
    EXPECT_EQ(At(Step(), 32, 32), Seen::Nothing) << "it begins anew";
}

TEST_F(ParticlesInPicture, TrailsFadeEvenlyToTheirEndAndTheirSides)
{
    SceneObject* flare = SceneObject::Create("Flare");
    TrailRenderer* trail = flare->AddComponent<TrailRenderer>();
    trail->SetLifetime(1.0f);
    *static_cast<float*>(trail->GetType().FindField("m_firstWidth")->In(trail)) = 1.0f;
    *static_cast<float*>(trail->GetType().FindField("m_lastWidth")->In(trail)) = 1.0f;
    Image picture;
    for (const float x : {-1.5f, -0.5f, 0.5f, 1.5f}) // three pieces, from pixel 8 to 56
    {
        flare->Transform().SetPosition({x, 0, 2});
        picture = Step();
    }
    const auto lightAt = [&](int x, int y) { return picture.At(x, y).r; };
    EXPECT_GT(lightAt(54, 32), 0.7f);
    EXPECT_LT(lightAt(10, 32), 0.25f);
    // An even fade over 48 pixels changes by about 0.02 a pixel. The limit of 0.08 allows for
    // rounding but catches a jump at the joints, pixels 24 and 40.
    for (int x = 10; x < 54; ++x)
        EXPECT_NEAR(lightAt(x + 1, 32), lightAt(x, 32), 0.08f) << "a step at " << x;
    // A width of 1 is 16 pixels here, so row 38 is 6 of the 8 pixels from the middle to the side.
    EXPECT_LT(lightAt(50, 38), lightAt(50, 32) * 0.7f);
    EXPECT_LT(lightAt(63, 32), 0.4f) << "its head is round";
    EXPECT_LT(lightAt(60, 32), lightAt(54, 32));
}

TEST_F(ParticlesInPicture, TrailsMayFadeBeforeTheEyes)
{
    SceneObject* grenade = SceneObject::Create("Grenade");
    TrailRenderer* trail = grenade->AddComponent<TrailRenderer>();
    trail->SetLifetime(1.0f);
    const auto lightWhenThinWithin = [&](float metres) {
        *static_cast<float*>(trail->GetType().FindField("m_thinWithin")->In(trail)) = metres;
        // Switching off and on drops the trail of the previous call, so both measurements start
        // alike.
        grenade->SetActive(false);
        grenade->SetActive(true);
        Image picture;
        for (const float x : {-1.5f, 1.5f})
        {
            grenade->Transform().SetPosition({x, 0, 2});
            picture = Step();
        }
        return picture.At(40, 32).r;
    };
    const float light = lightWhenThinWithin(0.0f);
    EXPECT_GT(light, 0.2f);
    EXPECT_LT(lightWhenThinWithin(8.0f), light * 0.6f);
}
