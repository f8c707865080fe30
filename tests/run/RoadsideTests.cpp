/*
 * Looks at what has been placed on the roads of shipped levels: nothing may be there twice, and
 * some of it depends on the profile. The checks search the whole scene for one type of component
 * and count children, since a placed prefab hangs below the component that brought it. The profile
 * has to be set before the level that reads it is loaded.
 */
#include "game/behaviours/ChosenTemplates.h"
#include "game/props/SlantedCorners.h"
#include "presentation/places/MovingAudioSource.h"
#include "run/RunFixture.h"

#include <algorithm>

using engine::Inactive;
using engine::SceneObject;

namespace
{

/// What stands on the shipped roads, and beside them.
class RoadsideTest : public RunTest
{
protected:
    // Searches from the root of the world's scene and includes inactive objects, so a doubled
    // prefab is found even where it is switched off.
    template <typename T>
    static std::vector<T*> All()
    {
        return World()->GetObject()->Root()->GetComponentsInChildren<T>(Inactive::Include);
    }
    /// How often each of them has what it brings, at most.
    template <typename T>
    static int MostBelow()
    {
        // Stays 0 if there is no such component or all are empty, so a test that expects exactly 1
        // also proves that something was placed.
        int most = 0;
        for (const T* one : All<T>())
            most = std::max(most, one->GetObject()->ChildCount());
        return most;
    }
    // A place for a fire exists whether or not it is used. It counts only once its prefab hangs
    // below it as its one child.
    static int Fires()
    {
        return static_cast<int>(std::ranges::count_if(All<PrefabInstantiatorConditional>(), [](const auto* place) {
            return place->GetObject()->Name() == "Fire" && place->GetObject()->ChildCount() == 1;
        }));
    }
};

TEST_F(RoadsideTest, HasNothingTwiceInTheSamePlace)
{
    EnterRun("Level07");
    EXPECT_EQ(MostBelow<PrefabInstantiatorConditional>(), 1) << "lanterns at the bends";
    LeaveRun();
    // The callback sets the mode on the way into the level, because the loaders choose by it what
    // to place.
    EnterRun("Level03", [] { Profile().SetValue(ProfileKeys::CurrentMode, static_cast<int>(GameMode::Event)); });
    EXPECT_EQ(MostBelow<ModeSpecificLoader>(), 1) << "lanterns of the feast";
    const auto cars = All<SlantedCorners>();
    // Without a car the loop below would check nothing and pass.
    ASSERT_FALSE(cars.empty());
    for (const SlantedCorners* car : cars)
        EXPECT_LE(std::ranges::count(car->GetObject()->Children(), "Corner", &SceneObject::Name), 6)
            << car->GetObject()->Path();
    LeaveRun();
    EnterRun("Level21");
    EXPECT_EQ(All<MovingAudioSource>().size(), 1u) << "tins on the lamps";
}

TEST_F(RoadsideTest, HasAFireForWhoeverHasSetOutThirtyTimes)
{
    // One short of thirty: the first road must still be without a fire, and the one after the
    // restart must have it.
    Profile().SetValue(ProfileKeys::StatTotalRuns, 29);
    EnterRun("Level01");
    EXPECT_EQ(Fires(), 0);
    Hit({engine::Key::Escape});
    // Follows this very world. World() may already give the new one when the old one goes, so
    // waiting for it to become null could miss the change.
    const engine::Ref<WorldManager> before = World();
    Click("PauseMenu/Restart");
    ASSERT_TRUE(StepUntil([&] { return !before; }));
    WaitForLevel();
    EXPECT_GT(Fires(), 0);
}

} // namespace
