/*
 * Lets a lighting volume fade the fog from the shared picture settings to values of its own and
 * back. OnVolumeStay and OnVolumeExit are each called once to begin a fade, and the steps after
 * them carry it out. The fixture sets the starting look and the volume's fields, and resets the
 * shared look at the end.
 */
#include "engine/picture/Picture.h"
#include "game/WorldManager.h"
#include "graphics/lighting/LightingVolume.h"
#include "graphics/weather/HeightFog.h"
#include "support/Fields.h"
#include "support/GameFixture.h"

#include <gtest/gtest.h>

using engine::Colour;
using engine::Picture;
using engine::SceneObject;

namespace
{

class LightingTest : public GameTest
{
protected:
    LightingTest()
    {
        m_game->WorldManager = AddPart<WorldManager>("World");
        Picture::Look().fogEnd = 100.0f;
        Picture::Look().ambientUp.colour = Colour(0.2f, 0.2f, 0.2f);
        m_volume = SceneObject::Create("Volume")->AddComponent<LightingVolume>();
        LightingVolume::LightingVolumeData target;
        target.FogEndDistance = 50.0f;
        target.HeightFogColour = Colour(1, 0, 0);
        SetField(*m_volume, "m_targetValues", target);
        SetField(*m_volume, "m_lerpInTime", 1.0f);
        SetField(*m_volume, "m_lerpOutTime", 1.0f);
        Step();
    }
    ~LightingTest() override { Picture::Look() = {}; }

    engine::Ref<LightingVolume> m_volume;
};

} // namespace

TEST_F(LightingTest, AVolumeHasALightOfItsOwnAndGivesTheOldOneBack)
{
    const Colour ambient = Picture::Look().ambientUp.colour;
    m_volume->OnVolumeStay();
    Step(25);
    // About halfway: the middle between 100 and 50 is 75.
    EXPECT_NEAR(Picture::Look().fogEnd, 75.0f, 5.0f);
    Step(35);
    EXPECT_FLOAT_EQ(Picture::Look().fogEnd, 50.0f);
    // The fixture gave the target no ambient colour, so the old one has to stay.
    EXPECT_EQ(Picture::Look().ambientUp.colour, ambient) << "white is no colour to go to";
    EXPECT_EQ(HeightFog::Colour(), Colour(1, 0, 0));

    m_volume->OnVolumeExit();
    Step(60);
    EXPECT_FLOAT_EQ(Picture::Look().fogEnd, 100.0f);
    EXPECT_EQ(HeightFog::Colour(), Picture::Look().fog.colour);
    m_volume->OnVolumeExit();
    Step(60);
    EXPECT_FLOAT_EQ(Picture::Look().fogEnd, 100.0f) << "who leaves twice changes nothing more";
}

TEST_F(LightingTest, AVolumeThatIsPutAwayEndsWhatItBegan)
{
    m_volume->OnVolumeStay();
    Step(15);
    m_volume->GetObject()->SetActive(false);
    // Switching off in mid-fade jumps to the target of 50 at once, without another step, and not
    // back to 100.
    EXPECT_FLOAT_EQ(Picture::Look().fogEnd, 50.0f);
}
