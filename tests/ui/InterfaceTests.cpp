/*
 * Checks the helpers that tell whether a control is on the screen, fill an image and switch the
 * input shield. The fixture adds a UI manager and a camera to the bare game but no shield, so that
 * a test can first see what happens without one. Controls are placed through the camera, from
 * viewport coordinates that run from 0 to 1.
 */
#include "support/GameFixture.h"
#include "support/InputShield.h"

#include "engine/controls/Images.h"
#include "engine/controls/RectTransform.h"
#include "ui/OnScreen.h"
#include "ui/UIManager.h"
#include "ui/shield/InputShield.h"

namespace
{

class Interface : public GameTest
{
protected:
    Interface()
    {
        m_game->UIManager = AddPart<UIManager>("UIManager");
        m_game->UIManager->m_uiCamera = AddPart<engine::Camera>("Camera");
    }
};

TEST_F(Interface, TellsWhatIsSeen)
{
    const engine::Camera& camera = *m_game->UIManager->m_uiCamera;
    auto& control = *AddPart<engine::RectTransform>("Control");
    // The second number is a margin at both sides. With 0.1 a control has to lie between 0.1 and
    // 0.9, so 0.05 and 0.95 are out, while 0.05 is seen with no margin. Only the first row names
    // the tuple, and the others take their type from it.
    for (const auto& [x, space, seen] :
         {std::tuple(0.5f, 0.1f, true), {0.05f, 0.1f, false}, {0.05f, 0.0f, true}, {0.95f, 0.1f, false}})
    {
        control.Transform().SetPosition(camera.ViewportToWorld({x, 0.5f, 10.0f}));
        EXPECT_EQ(Utils::IsUIOnScreenX(control, space), seen) << x << " " << space;
        // The control stays at half the height, so the vertical check holds in all rows.
        EXPECT_TRUE(Utils::IsUIOnScreenY(control, space));
    }
}

TEST_F(Interface, HidesAnImageWithoutASprite)
{
    auto& image = *AddPart<engine::SpriteImage>("Image");
    EXPECT_FALSE(Utils::LoadImageIfValid(nullptr, image));
    EXPECT_FALSE(image.GetObject()->ActiveSelf());
    // Switched on again, so that the second check shows a hiding of its own and not what is left
    // of the first.
    image.GetObject()->SetActive(true);
    SpriteResource missing;
    missing.m_bundle = "definitions";
    missing.m_assetPath = "Icons/Missing.png";
    EXPECT_FALSE(Utils::LoadImageIfValid(&missing, image));
    EXPECT_FALSE(image.GetObject()->ActiveSelf());
}

TEST_F(Interface, LeavesALockedShieldAsItIs)
{
    Utils::EnableInputShield(true, false); // there is none yet
    Utils::EnableNUFUI("Darken", true);
    EXPECT_EQ(m_errors, engine::test::Lines{"Tried to access input shield but it was null."});

    m_game->UIManager->m_inputShield = MakeInputShield();
    // The second argument locks the shield. The plain request to switch it off is then ignored
    // until the lock is lifted, and has to be made again after that.
    Utils::EnableInputShield(true, true);
    Utils::EnableInputShield(false, false);
    EXPECT_TRUE(Utils::IsInputShieldEnabled());
    Utils::SetInputShieldLock(false);
    Utils::EnableInputShield(false, false);
    EXPECT_FALSE(Utils::IsInputShieldEnabled());
}

} // namespace
