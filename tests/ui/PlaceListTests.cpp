/*
 * Checks that the named places for events can be looked up once the menus have started and again
 * after a run, and that adding a place under a known name replaces the old one.
 */
#include "support/StartedGame.h"

#include "ui/layout/EventPlacements.h"
#include "ui/layout/RectTransformListData.h"
#include "ui/layout/WeaponLocatorListData.h"

#include <gmock/gmock.h>

namespace
{

using PlacesOfEvents = StartedGameTest;

TEST_F(PlacesOfEvents, AreThereAgainAfterARun)
{
    StartMenus();
    for (const bool afterRun : {false, true})
    {
        if (afterRun)
        {
            EnterRun("Level01");
            LeaveRun();
        }
        EXPECT_TRUE(WeaponLocatorListManager::EventUILocators()->GetEventUILocator("Dog"));
        EXPECT_TRUE(RectTransformListManager::EventForegroundTransforms()->GetRectTransformData("Default"));
    }
    EXPECT_THAT(m_errors, testing::IsEmpty());
}

TEST_F(PlacesOfEvents, TakeANewPlaceUnderTheSameName)
{
    StartMenus();
    engine::SceneObject* marker = engine::SceneObject::Create("Weapon");
    marker->Transform().SetLocalEulerAngles({0, -90, 0});
    WeaponLocatorListData& list = *WeaponLocatorListManager::EventUILocators();
    // Without a name the entry takes that of the object. "Weapon" is already listed, so it is
    // replaced where it stands, while "Crate" goes to the end.
    list.AddEntry(*marker);
    list.AddEntry(*marker, "Crate");
    EXPECT_THAT(list.GetNameList(), testing::ElementsAre("Weapon", "Dog", "Crate"));
    // A turn of -90 degrees reads back as 270.
    EXPECT_NEAR(list.GetEventUILocator("Weapon")->TransformRotation.y, 270.0f, 0.01f);
}

} // namespace
