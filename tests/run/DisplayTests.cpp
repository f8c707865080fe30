/*
 * Drives the display of a run and checks the texts, fill amounts, colours, animator flags and
 * active nodes that result. Tests on RunDisplay begin in a standing run with the game mode manager
 * switched off, so they hand values straight to Display() and read the nodes back by path. Tests
 * on RunTest enter a run themselves, often with profile values set in a callback, and mostly let
 * the game drive the display. What changes over time needs frames stepped between the call and the
 * check.
 */
#include "content/Definitions.h"
#include "content/challenges/ChallengeDefinition.h"
#include "content/weapons/WeaponDefinition.h"
#include "engine/animation/Animator.h"
#include "engine/assets/Assets.h"
#include "engine/controls/Aim.h"
#include "engine/controls/Canvas.h"
#include "engine/controls/Images.h"
#include "game/GameModeManager.h"
#include "player/attacking/PlayerAttack.h"
#include "player/running/PlayerCollisionHandler.h"
#include "profile/PlayerStats.h"
#include "run/RunFixture.h"
#include "support/Fields.h"
#include "support/HeldKeys.h"
#include "text/SmartText.h"
#include "ui/hud/IntroFade.h"
#include "ui/hud/UIHudNufNodes.h"
#include "ui/hud/weapons/LifesaverUIIcons.h"
#include "ui/hud/weapons/ReticleManager.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/projectiles/GrenadeAttack.h"

#include <gmock/gmock.h>

#include <limits>
#include <vector>

using engine::Colour;
using engine::SceneObject;
using engine::SpriteImage;

namespace
{

const Colour Red = Colour::FromBytes(0xF0, 0x60, 0x4D);

/// The display as a run has it, told by the tests what happens.
class RunDisplay : public RunTest
{
protected:
    RunDisplay()
    {
        EnterRun("Country");
        StandStill();
        GameContext::Instance()->GameModeManager->SetEnabled(false); // shows the true distance
    }

    static WeaponDefinition& Weapon(const std::string& name)
    {
        return *engine::Assets::Load<WeaponDefinition>("definitions:Weapons/" + name);
    }
    // Both weapons are shown with level index 0. A null secondary stands for a player with one
    // weapon, and its level is then null as well; the primary can't be left out.
    static void TakeWeapons(const WeaponDefinition& primary, const WeaponDefinition* secondary)
    {
        Display().SetEquippedWeapons(&primary, &primary.GetWeaponLevel(0), secondary,
                                     secondary ? &secondary->GetWeaponLevel(0) : nullptr);
        Display().ShowEquippedWeapons(true);
    }

    static SceneObject& Part(const std::string& path) { return *Display().UINode()->FindChild(path); }
    static std::string Text(const std::string& path) { return Part(path).GetComponent<SmartText>()->GetText(); }
    static std::string Metric() { return Display().MetricText()->GetText(); }
    // The colour at the start is the yardstick, and each of the 20 frames is compared before it is
    // stepped on. The first comparison therefore can't differ. A caller has to reckon with 20
    // frames having passed.
    bool MetricFlashes()
    {
        const engine::Colour first = Display().MetricText()->GetColour();
        bool hasChanged = false;
        for (int frame = 0; frame < 20; ++frame, Step())
            hasChanged |= Display().MetricText()->GetColour() != first;
        return hasChanged;
    }
};

} // namespace

TEST_F(RunDisplay, ShowsHowFarItIs)
{
    // The fraction is cut off, not rounded: 1234.9 becomes 1,234, with a comma between the
    // thousands.
    Display().SetDistance(1234.9f);
    EXPECT_EQ(Metric(), "1,234m");
    Display().SetDistance(0);
    EXPECT_EQ(Metric(), "0m");
    EXPECT_FALSE(MetricFlashes()) << "the run is over, or has not begun";
    Display().SetDistance(200);
    EXPECT_TRUE(MetricFlashes());
    Display().SetDistance(201);
    EXPECT_TRUE(MetricFlashes()) << "once it does, it goes on";

    Display().SetProgressMetricType(UIHUD::MetricType::TimeRemaining);
    // 75.9 seconds are one minute and 15.9 seconds, and dropping the fraction leaves 01:15. Both
    // parts keep two digits, so no time left reads 00:00.
    Display().SetTimeRemaining(75.9f);
    EXPECT_EQ(Metric(), "01:15");
    Display().SetTimeRemaining(0);
    EXPECT_EQ(Metric(), "00:00");
}

TEST_F(RunDisplay, TellsOfOneChallengeAfterTheOther)
{
    // An inactive plate counts as "nothing", whatever text it still holds, so the queue can be
    // followed as one string: first, nothing, second, nothing.
    const auto shown = [] {
        return Part("Toast/Plate").ActiveInHierarchy() ? Text("Toast/Plate/Text") : std::string("nothing");
    };
    // Makes a predicate for StepUntil. The text is captured by value because the returned lambda
    // outlives the parameter.
    const auto isOver = [&](const std::string& text) { return [&shown, text] { return shown() != text; }; };
    const std::vector<ChallengeDefinition>& challenges = Utils::GetChallengesDefinition()->m_challenges;
    const std::string first = challenges[0].GetTranslatedDescription();
    const std::string second = challenges[4].GetTranslatedDescription();
    ASSERT_NE(first, second);

    // What is announced while animations are prevented is dropped and not kept for later. So
    // challenges[1] gets no toast, and the other two light Challenge1 and Challenge2 but not
    // Challenge3.
    Display().SetPreventGoalCompleteAnimations(true);
    Display().ShowChallengeComplete(challenges[1]);
    Display().SetPreventGoalCompleteAnimations(false);
    Display().ShowChallengeComplete(challenges[0]);
    Display().ShowChallengeComplete(challenges[4]);
    Step(2);
    EXPECT_EQ(shown(), first);
    EXPECT_FALSE(Part("Challenge1").ActiveSelf());
    ASSERT_TRUE(StepUntil(isOver(first)));
    EXPECT_EQ(shown(), "nothing");
    ASSERT_TRUE(StepUntil(isOver("nothing")));
    EXPECT_EQ(shown(), second);
    EXPECT_TRUE(Part("Challenge1").ActiveSelf());
    ASSERT_TRUE(StepUntil(isOver(second)));
    Step(100);
    EXPECT_EQ(shown(), "nothing");
    EXPECT_TRUE(Part("Challenge2").ActiveSelf());
    EXPECT_FALSE(Part("Challenge3").ActiveSelf());
}

TEST_F(RunDisplay, CountsAmmunition)
{
    TakeWeapons(Weapon("AssaultRifle01"), &Weapon("Shotgun01"));
    // The text is the sum of clip and store, 5 + 20 = 25. The low warning needs the flag and a
    // round left: with 0 and 0 the flag is set, yet only NoAmmo shows. A count of -1 is written as
    // ∞, and the animator still gets NoAmmo.
    const struct
    {
        int count;
        int stored;
        bool low;
        const char* text;
        bool showsLow;
        bool showsNone;
    } cases[] = {
        {5, 20, true, "25", true, false},
        {5, 20, false, "25", false, false},
        {0, 0, true, "0", false, true},
        {-1, 0, false, "∞", false, true},
    };
    for (const auto& c : cases)
    {
        SCOPED_TRACE(c.text);
        Display().SetAmmo(c.count, c.stored, 30, 0, c.low);
        EXPECT_EQ(Text("Weapons/Primary/InHand/Count"), c.text);
        const auto* look = Part("Weapons/Primary").GetComponent<engine::Animator>();
        EXPECT_EQ(look->GetBool("LowAmmo"), c.showsLow);
        EXPECT_EQ(look->GetBool("NoAmmo"), c.showsNone);
    }

    // The third argument is the number of bullets in the bar and the fourth picks the card, here 1
    // for the secondary. The mounted gun's calls carry the index -1 and must leave this card
    // alone, so it still reads 4 + 10 = 14, with 4 of 6 bullets white.
    Display().SetAmmo(4, 10, 6, 1, false);
    Display().SetAmmo(-1, 0, 0, -1, false); // a mounted gun's
    Display().SetAmmoType(WeaponClass::MOUNTED, AmmoType::STANDARD, AmmoType::STANDARD, AmmoType::STANDARD, -1);
    EXPECT_EQ(Text("Weapons/Secondary/Holstered/Count"), "14");
    int full = 0, empty = 0;
    for (const SceneObject* bullet : Part("Weapons/Secondary/InHand/BulletBarShotgun").Children())
        ++(bullet->GetComponent<SpriteImage>()->GetColour() == Colour::White() ? full : empty);
    EXPECT_EQ(full, 4);
    EXPECT_EQ(empty, 2);
}

TEST_F(RunDisplay, ShowsAChargeBeingUsedUp)
{
    TakeWeapons(Weapon("Stoker"), nullptr);
    // Two whole charges, five stored and the one in use make 2 + 5 + 1 = 8. In the bar that gives
    // two full parts, a third at 0.25 and the rest at zero.
    Display().SetHybridAmmo(2, 5, 28, 0, false, 0.25f);
    EXPECT_EQ(Text("Weapons/Primary/InHand/Count"), "8") << "one that is begun counts";
    std::vector<float> left;
    for (const SceneObject* part : Part("Weapons/Primary/InHand/BulletBarCharge").Children())
        left.push_back(part->GetComponent<SpriteImage>()->FillAmount());
    EXPECT_THAT(left, testing::ElementsAre(1, 1, 0.25f, 0, 0, 0, 0));
}

/// Its shots come faster than a bar could empty from one to the next.
TEST_F(RunTest, TheBarOfTheThresherShowsWhatIsLeft)
{
    EnterRun("Country", [] { Profile().SetValue(ProfileKeys::RunWeaponSlotContents(0), std::string("Thresher")); });
    const WeaponBehaviour& weapon = *GameContext::Instance()->PlayerAttack->EquippedWeapon();
    const auto& bar =
        *Display().UINode()->FindChild("Weapons/Primary/InHand/BulletBarBelt")->GetComponent<SpriteImage>();
    const int clip = weapon.AmmoCount();
    HeldKeys keys;
    keys.Hold(engine::Key::Space, true);
    ASSERT_TRUE(StepUntil([&] {
        // Turns the fill back into rounds and allows two either way: with a clip of 100 and 40
        // left, fills from 0.38 to 0.42 would pass. It is checked on each frame, because a bar
        // that lags would catch up once the shooting ends.
        EXPECT_NEAR(bar.FillAmount() * static_cast<float>(clip), weapon.AmmoCount(), 2.0f);
        return weapon.AmmoCount() <= 1 || testing::Test::HasFailure();
    }));
}

TEST_F(RunTest, TheHeatOfAWeaponGoesWithIt)
{
    EnterRun("Country", [] { Profile().SetValue(ProfileKeys::RunWeaponSlotContents(0), std::string("Thresher")); });
    const auto& heat = *Display().UINode()->FindChild("Weapons/Primary/InHand/Heat")->GetComponent<SpriteImage>();
    HeldKeys keys;
    keys.Hold(engine::Key::Space, true);
    // The heat has to be visible first, or its absence at the end would prove nothing.
    ASSERT_TRUE(StepUntil([&] { return heat.Enabled() && heat.FillAmount() > 0.2f; }));
    keys.Hold(engine::Key::Space, false);
    Profile().SetValue(ProfileKeys::ZQ1EDaily, true); // where each crate puts another weapon into the same hand
    GameContext::Instance()->PlayerAttack->EquipWeapon("Shotgun01", false);
    Step(5);
    EXPECT_FALSE(heat.Enabled());
}

TEST_F(RunTest, TheLastLampIsLitOnceForTheLastHundredMetres)
{
    EnterRun("Country");
    World()->m_playerPhysics->GetComponent<PlayerCollisionHandler>()->SetDebugInvincible(true);
    World()->m_playerMovement->SetDisableFlatWallDeath(true);
    const auto& lamp = *Display().UINode()->FindChild("Distance/LastLamp")->GetComponent<engine::CanvasGroup>();
    EXPECT_EQ(lamp.Alpha(), 0.0f);
    const GameModeManager& run = *GameContext::Instance()->GameModeManager;
    for (const float remaining : {300.0f, 95.0f})
        ASSERT_TRUE(StepUntil([&] { return run.GetRemainingRunDistance() < remaining; }));
    EXPECT_EQ(lamp.Alpha(), 1.0f);
    // This routine never finishes by itself, so it ends only if something stops it. Started on the
    // lamp's own image it works as a probe: if the lamp were switched off and on again within the
    // ten frames, the alpha could look right but the routine would be gone.
    const auto forEver = []() -> engine::Routine { co_await engine::Until([] { return false; }); };
    const engine::RoutineHandle shining = lamp.GetObject()->GetComponent<SpriteImage>()->StartRoutine(forEver());
    Step(10);
    EXPECT_TRUE(shining.Running()) << "it goes out with its object";
}

TEST_F(RunTest, ARoadsOwnGrenadesHaveTheirOwnPicture)
{
    // Asks for the picture's own switch and not whether it can be seen, so a hidden parent makes
    // no difference.
    const auto isShown = [](const std::string& picture) {
        return engine::FindAllByPath("RightHand/Tap/Grenade/Look/" + picture).at(0)->ActiveSelf();
    };
    for (const bool inATale : {false, true})
    {
        EnterRun(inATale ? "WrensTale1" : "Country");
        StandStill();
        GameContext::Instance()->GrenadeAttack->IncrementGrenadeCount(1, true);
        EXPECT_EQ(isShown("Snowball"), inATale);
        EXPECT_EQ(isShown("Icon"), !inATale);
        LeaveRun();
    }
}

TEST_F(RunDisplay, GivesTheWeaponInHandTheLargeCard)
{
    TakeWeapons(Weapon("AssaultRifle01"), &Weapon("Shotgun01"));
    // Joins the names of the large cards, so two at once would give "primarysecondary" and match
    // neither expectation. The three frames let the cards change first.
    const auto inHand = [this] {
        Step(3);
        return std::string(Part("Weapons/Primary/InHand").ActiveInHierarchy() ? "primary" : "") +
               (Part("Weapons/Secondary/InHand").ActiveInHierarchy() ? "secondary" : "");
    };
    Display().SetEquippedWeaponIndex(2);
    EXPECT_EQ(inHand(), "secondary");
    Display().SetEquippedWeaponIndex(-1);
    EXPECT_EQ(inHand(), "primary") << "what is lent takes its place";

    TakeWeapons(Weapon("Pistol01"), nullptr);
    EXPECT_FALSE(Part("Weapons/Secondary").ActiveSelf());
    EXPECT_TRUE(Part("Weapons/Primary/InHand/BulletBarPistol").ActiveSelf());
    EXPECT_FALSE(Part("Weapons/Primary/InHand/BulletBarRifle").ActiveSelf());
}

TEST_F(RunDisplay, WarnsBeforeAMountedGunIsGone)
{
    const auto* timer = Part("MountedGun/Timer").GetComponent<SpriteImage>();
    const Colour usual = timer->GetColour();
    Display().SetMountedGunTimer(0.5f, true);
    EXPECT_TRUE(Display().MountedGunActive());
    EXPECT_EQ(timer->GetColour(), usual);
    Display().SetMountedGunTimer(0.3f, true);
    EXPECT_EQ(timer->GetColour(), Red);
    Display().SetMountedGunTimer(1, true); // the next gun comes before this one is gone
    Display().SetMountedGunTimer(0.2f, true);
    Display().SetMountedGunTimer(0, true);
    EXPECT_FALSE(Display().MountedGunActive());
    // A warning was on when the timer reached 0, and it may not outlive the gun. The first frame
    // in another colour ends the test.
    for (int frame = 0; frame < 20; ++frame, Step())
        ASSERT_EQ(timer->GetColour(), usual);
}

TEST_F(RunDisplay, CountsGrenades)
{
    const SceneObject& button = *Display().InputNode()->FindChild("RightHand/Stick/Grenade");
    const auto* look = button.GetComponent<engine::Animator>();
    const auto* number = button.FindChild("Look/Number/Text")->GetComponent<SmartText>();
    Display().SetGrenades(0);
    EXPECT_EQ(look->GetInt("GrenadeStatus"), 0);
    Display().SetGrenades(2);
    EXPECT_EQ(look->GetInt("GrenadeStatus"), 1);
    EXPECT_EQ(number->GetText(), "2");
    Display().SetGrenades(std::numeric_limits<float>::infinity());
    EXPECT_EQ(number->GetText(), "∞");
    // With none left the status falls back to 0 while the number is not rewritten, so the old sign
    // stays. Enabling the button afterwards must not make it look filled either.
    Display().SetGrenades(0);
    EXPECT_EQ(number->GetText(), "∞") << "nobody sees it";
    Display().EnableGrenades(true);
    EXPECT_EQ(look->GetInt("GrenadeStatus"), 0);
}

TEST_F(RunDisplay, ShowsGrenadesThatAreFoundWhileAWeaponIsReloaded)
{
    const SceneObject& look = *Display().InputNode()->FindChild("RightHand/Stick/Grenade/Look");
    WeaponBehaviour& weapon = *GameContext::Instance()->PlayerAttack->EquippedWeapon();
    weapon.Reload();
    ASSERT_TRUE(weapon.Reloading());
    GameContext::Instance()->GrenadeAttack->IncrementGrenadeCount(1, true);
    EXPECT_TRUE(look.ActiveSelf());
}

TEST_F(RunDisplay, DropsAChangeOfControlsThatWaits)
{
    // The second argument is a delay. The order to hide the controls arrives while the change that
    // shows them still waits; if that change were kept, the 150 frames would give it time to
    // switch them on again.
    Display().SetInputState(true, 2);
    Step(10);
    Display().SetInputState(false, 0);
    Step(150);
    EXPECT_FALSE(Display().InputNode()->ActiveSelf());
}

TEST_F(RunDisplay, StaysDarkUntilAllAreReady)
{
    const SpriteImage& cover = *Display().IntroFade()->GetComponent<SpriteImage>();
    // Covers are counted and each needs a removal of its own: 2 - 1 leaves one, so the screen
    // stays dark for 100 frames, and the second removal starts the fade.
    Display().IntroFade()->CoverScreen();
    Display().IntroFade()->CoverScreen();
    Display().IntroFade()->RemoveScreenCover();
    Step(100);
    EXPECT_EQ(cover.GetColour().a, 1);
    Display().IntroFade()->RemoveScreenCover();
    Step(10);
    EXPECT_LT(cover.GetColour().a, 1);
    // A cover in the middle of a fade wins over it. One removal is enough afterwards, and the
    // image ends up disabled, not just transparent.
    Display().IntroFade()->CoverScreen();
    Step(60);
    EXPECT_EQ(cover.GetColour().a, 1) << "somebody covers it while it fades";
    Display().IntroFade()->RemoveScreenCover();
    Step(60);
    EXPECT_FALSE(cover.Enabled());
}

TEST_F(RunDisplay, TakesTheFirstBulletBarForOneThatItLacks)
{
    // The rifle goes first so that its bar is the one showing, and the pistol's bar has to be
    // switched on by the fallback.
    TakeWeapons(Weapon("AssaultRifle01"), nullptr);
    WeaponDefinition& odd = Weapon("Shotgun01");
    odd.m_bulletBarName = "BulletBarHarpoon";
    TakeWeapons(odd, nullptr);
    EXPECT_TRUE(Part("Weapons/Primary/InHand/BulletBarPistol").ActiveSelf());
    EXPECT_THAT(m_lines, testing::Contains(testing::HasSubstr("BulletBarHarpoon")));
}

TEST_F(RunDisplay, KeepsTheNameByWhichAnimationsFindTheKnife)
{
    Display().ShowLastChanceUI(true);
    Display().ShowShankIcon(false);
    Display().ShowShankIcon(true);
    EXPECT_EQ(Display().LastChanceNode()->LifesaverIcons().front().Object->Name(), "Knife");
}

TEST_F(RunTest, TheDailyBarFillsFromGoalToGoal)
{
    EnterRun("Country", [] { Profile().SetValue(ProfileKeys::CurrentMode, static_cast<int>(GameMode::Daily)); });
    const auto* bar = Display().UINode()->FindChild("Daily/Bar/Fill")->GetComponent<SpriteImage>();
    // The rows build on each other, for the bar starts from the goal before. 5 of 10 is 0.5; then
    // 15 on the way from 10 to 30 is 5 / 20 = 0.25. Setting 30 again leaves no distance between
    // the goals, and with a goal of 0 there is nothing to reach, so both show a full bar.
    const struct
    {
        int target;
        int kills;
        float fill;
    } goals[] = {{10, 5, 0.5f}, {30, 15, 0.25f}, {30, 16, 1}, {0, 1200, 1}}; // the third asks for no more
    for (const auto& goal : goals)
    {
        Display().SetTargetKillCount(goal.target, 0);
        Display().SetKillCount(goal.kills);
        Step();
        EXPECT_EQ(bar->FillAmount(), goal.fill) << goal.kills;
    }
    EXPECT_EQ(Display().MetricText()->GetText(), "1,200");
}

TEST_F(RunTest, TheFirstDailyRunSetsItsBestWithTheFirstKill)
{
    EnterRun("Country", [] {
        Profile().SetValue(ProfileKeys::CurrentMode, static_cast<int>(GameMode::Daily));
        Profile().SetValue(ProfileKeys::RunDailyModeIndex, 0); // it counts kills
    });
    const SceneObject* best = Display().UINode()->FindChild("Daily/Best");
    EXPECT_FALSE(best->FindChild("Words")->ActiveSelf());
    EXPECT_FALSE(best->FindChild("NewBest")->ActiveSelf());
    PlayerStats::ZombieKilled.Raise(1);
    EXPECT_TRUE(best->FindChild("NewBest")->ActiveSelf());
}

TEST_F(RunTest, ThePauseTellsWhatThereIsToBeatToday)
{
    EnterRun("Country", [] {
        Profile().SetValue(ProfileKeys::CurrentMode, static_cast<int>(GameMode::Daily));
        Profile().SetValue(ProfileKeys::RunDailyModeIndex, 0); // it counts kills
        // Two are to be beaten: the line shows at first, and after three kills it is gone.
        Profile().SetValue(ProfileKeys::DailyModeKillsHighScore, 2);
    });
    const auto openPause = [this] {
        Hit({engine::Key::Escape});
        return engine::FindAllByPath("PauseMenu/Daily/Kills").at(0);
    };
    EXPECT_TRUE(openPause()->ActiveInHierarchy());
    EXPECT_EQ(TextOf("PauseMenu/Daily/Kills"), "Best today: 2");
    EXPECT_FALSE(engine::FindAllByPath("Daily/Distance/Metres").at(0)->ActiveInHierarchy());
    Click("PauseMenu/Resume");
    Step(250);
    for (int kill = 0; kill < 3; ++kill)
        PlayerStats::ZombieKilled.Raise(1);
    EXPECT_FALSE(openPause()->ActiveInHierarchy());
}

TEST_F(RunDisplay, MarksWhomTheWeaponAimsAt)
{
    PlayerAttack& attack = *GameContext::Instance()->PlayerAttack;
    SceneObject* const mark = SceneObject::Create("Mark");
    mark->AddComponent<engine::RectTransform>();
    SceneObject* const marks = SceneObject::Create("Marks", Display().UINode());
    marks->AddComponent<engine::RectTransform>();
    auto* const reticles = marks->AddComponent<ReticleManager>();
    SetField(*reticles, "m_playerAttack", engine::Ref(&attack));
    SetField(*reticles, "m_reticlePrefab", engine::Ref(mark));
    attack.SetEnabled(false); // the test aims

    const engine::Vector3 player = World()->m_playerPhysics->Transform().Position();
    // Replaces the weapon's list of targets through a reference, then lets one frame pass for the
    // reticles to follow. The numbers are sideways offsets from the player, ten ahead, so -2, 0
    // and 2 must give marks with rising x.
    const auto aimAt = [&](std::initializer_list<float> sides) {
        WeaponTargets& targets = attack.EquippedWeapon()->CurrentTargets();
        targets.clear();
        for (const float side : sides)
        {
            targets.emplace_back(SceneObject::Create("Target"));
            targets.back()->Transform().SetPosition(player + engine::Vector3(side, 0.0f, 10.0f));
        }
        Step();
    };
    aimAt({-2.0f, 0.0f, 2.0f});
    ASSERT_EQ(marks->Children().size(), 3u);
    const auto xOf = [marks](size_t index) { return marks->Children()[index]->Transform().LocalPosition().x; };
    EXPECT_LT(xOf(0), xOf(1));
    EXPECT_LT(xOf(1), xOf(2));
    aimAt({2.0f});
    EXPECT_EQ(marks->Children().size(), 1u);
    // The target is still in the list, so the last mark goes because of this switch alone.
    reticles->SetReticlesEnabled(false);
    Step();
    EXPECT_EQ(marks->Children().size(), 0u);
}
