/*
 * Checks conditions by the answers they give in a started game: tables of kind, JSON fields and
 * expected answer pass through the same helper that turns backend data into condition objects.
 * Each test first brings the game into a state, such as the menus, a changed profile or a running
 * level, and then asks, so the order of state changes and tables matters. A few conditions are
 * built directly, where a field refers to a loaded definition or where repeated calls or saving
 * are the point.
 */
#include "content/conditions/AppConditions.h"
#include "content/conditions/ConditionDataHelper.h"
#include "content/conditions/PlayerConditions.h"
#include "content/conditions/SituationConditions.h"
#include "content/conditions/WeaponConditions.h"
#include "core/storage/KeyValueStorage.h"
#include "game/GameModeManager.h"
#include "game/WorldManager.h"
#include "player/attacking/PlayerAttack.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "support/StartedGame.h"
#include "weapons/WeaponQueries.h"

#include <gmock/gmock.h>

#include <set>

namespace
{

class ConditionKinds : public StartedGameTest
{
protected:
    struct Case
    {
        // Goes into the helper as the type name; a kind that yields no condition stops the table
        // at that row.
        std::string kind;
        std::string fields; // as the backend would send them
        bool isMet;
    };

    // Wraps the fields in braces, so an empty string becomes {} and the row checks the defaults of
    // that kind. The ASSERT leaves only this function: later rows of the table are skipped, but
    // the calling test goes on.
    static void Expect(const std::vector<Case>& cases, const ConditionContext& context = {})
    {
        for (const auto& [kind, fields, isMet] : cases)
        {
            ConditionDataHelper data;
            data.m_conditionType = kind;
            data.m_conditionData = "{" + fields + "}";
            // Built anew for each row, so no answer kept inside a condition can reach the next
            // one.
            const std::unique_ptr<Condition> condition = data.Condition();
            ASSERT_TRUE(condition) << kind;
            EXPECT_EQ(condition->ConditionMet(context), isMet) << kind << " " << fields;
        }
    }
};

TEST_F(ConditionKinds, KnowTheAppAndTheMenus)
{
    StartMenus();
    // Rows without fields pin down the defaults. An unset config key equals a missing value but
    // not "1", and fails the integer comparison. The quality rows fit a current level of 2: a
    // minimum and a maximum of 2 are met, a maximum of 1 is not. The kinds about runs are asked
    // here without a level and must answer no instead of failing; the inverted water row turns
    // that no into a yes.
    Expect({
        {"AppVersionCondition", "", true},
        {"AppVersionCondition", R"("m_minimumAppVersion": "999.0.0")", false},
        {"ConfigValueEnabledCondition", R"("m_key": "Unset")", false},
        {"ConfigValueEqualsCondition", R"("m_key": "Unset")", true},
        {"ConfigValueEqualsCondition", R"("m_key": "Unset", "m_value": "1")", false},
        {"ConfigValueCompareIntCondition", R"("m_key": "Unset")", false},
        {"LocalCurrentLanguageCondition", "", true},
        {"LocalCurrentLanguageStringCondition", R"("m_language": "german")", false},
        {"QualitySettingCondition", R"("m_qualityCompare": {"m_target": 2})", true},
        {"QualitySettingIsCondition", "", false},
        {"QualitySettingMinCondition", "", false},
        {"QualitySettingMinCondition", R"("m_minQuality": 2)", true},
        {"QualitySettingMaxCondition", R"("m_maxQuality": 2)", true},
        {"QualitySettingMaxCondition", R"("m_maxQuality": 1)", false},
        {"NufStepCompleteCondition", "", false},
        {"GameModeCondition", "", true},
        {"EventCurrentTrackCondition", "", false},
        {"UiIsPopupActive", "", false},
        {"RunDistanceTraveledCondition", "", false},
        {"RunCompleteCondition", "", false},
        {"LevelContainsWaterCondition", R"("m_inverse": true)", true},
        {"WeaponLevelCondition", "", false},
    });
    Click("Frame/Weapons");
    WaitForScreen("ArmoryWeaponSelect");
    // The armory opens as a popup over the hub: the flow node stays "Hub" while the current screen
    // or popup is already the armory, so the two kinds disagree about the same name.
    Expect({
        {"UiIsPopupActive", "", true},
        {"UiCurrentFlowNodeCondition", R"("m_name": "Hub")", true},
        {"UiCurrentScreenOrPopupCondition", R"("m_name": "ArmoryWeaponSelectScreen")", true},
        {"UiCurrentScreenOrPopupCondition", R"("m_name": "Hub")", false},
    });
}

TEST_F(ConditionKinds, KnowThePlayerAndCountTheStoryFromOne)
{
    StartMenus();
    // Both are asked before the profile changes below, which shows that the later yes comes from
    // those changes.
    Expect({{"StoryStageCompleteCondition", "", false}, {"CompanionEquippedCondition", "", false}});
    // The profile counts stages from 0, the conditions from 1. Storing 0 therefore completes stage
    // 1, the default, while "m_stage": 2 stays unmet and "m_chapter": 0 names no chapter at all.
    Profile().ChapterProgress()[0].SetHighestStageCompleted(0);
    Profile().SetValue(ProfileKeys::RunCompanionSlotForced, 0);
    Profile().SetValue(ProfileKeys::PremiumCurrency, 1200);
    Profile().SetValue(ProfileKeys::RunLevelSelected, std::string("Country"));
    // The days-played row below expects to meet its target of 3 with this value in storage, while
    // the sessions row with the same target must stay unmet.
    Brenzo::Core::Storage::KeyValueStorage::SetValue("a:ad", 3);
    // Profile values are compared as text, so the number 1200 matches "1200" and a switch that is
    // off matches "False". A default given inside m_profileID does not stand in for a missing
    // m_profileValue, and a text value such as the selected level fails the integer comparison.
    Expect({
        {"StoryStageCompleteCondition", "", true},
        {"StoryStageCompleteCondition", R"("m_stage": 2)", false},
        {"StoryStageCompleteCondition", R"("m_chapter": 0)", false},
        {"StoryStagesCompleteCondition", R"("m_storyLevelsComplete": {"m_target": 1})", true},
        {"StoryChapterCompleteCondition", "", false},
        {"CompanionEquippedCondition", "", true},
        {"ProfileValueCondition", R"("m_profileID": {"m_profileID": "PremiumCurrency"}, "m_profileValue": "1200")",
         true},
        {"ProfileValueCondition", R"("m_profileID": {"m_profileID": "SFXMuted"}, "m_profileValue": "False")", true},
        {"ProfileValueCondition", R"("m_profileID": {"m_profileID": "SFXMuted", "m_default": "False"})", false},
        {"ProfileValueCompareIntCondition",
         R"("m_profileID": {"m_profileID": "PremiumCurrency"}, "m_profileValueCompare": {"m_target": 1200})", true},
        {"ProfileValueCompareIntCondition", R"("m_profileID": {"m_profileID": "RunLevelSelected"})", false},
        {"UserDaysPlayedCondition", R"("m_daysPlayedCompare": {"m_target": 3})", true},
        {"UserSessionsPlayedCondition", R"("m_sessionsCompare": {"m_target": 3})", false},
    });
    ChapterProgress& first = Profile().ChapterProgress()[0];
    // The last stage has the index NumStages() - 1, so in a chapter of ten stages this would store
    // 9. Only the first chapter is complete then: chapter 2 is not, and chapter 99 lies out of
    // range and answers no.
    first.SetHighestStageCompleted(first.ChapterDefinition().NumStages() - 1);
    Expect({
        {"StoryChapterCompleteCondition", "", true},
        {"StoryChapterCompleteCondition", R"("m_chapter": 2)", false},
        {"StoryChapterCompleteCondition", R"("m_chapter": 99)", false},
        {"StoryFinalCompletedCondition", "", false},
    });
}

TEST_F(ConditionKinds, KnowTheRunAndItsWeapon)
{
    StartMenus();
    EnterRun("Country");
    // Right after the start the distance left and the distance run lie on opposite sides of 100,
    // so the same comparison holds for one and not for the other. The definition row has no level
    // to compare with and is not met.
    Expect({
        {"RunDistanceRemainingCondition", R"("m_distanceCompare": {"m_target": 100, "m_compare": 2})", true},
        {"RunDistanceTraveledCondition", R"("m_distanceCompare": {"m_target": 100, "m_compare": 2})", false},
        {"LevelIsFlashLightCondition", "", false},
        {"LevelIsDefinitionCondition", "", false},
    });
    LevelIsDefinitionCondition isThisLevel;
    isThisLevel.m_levelDefinition = World()->m_levelDefinition;
    EXPECT_TRUE(isThisLevel.ConditionMet(7)) << "asked about anything else, it takes the running level";

    WeaponBehaviour* pistol = GameContext::Instance()->PlayerAttack->PrimaryWeapon();
    // The weapon travels as the context, and the conditions judge that weapon rather than look one
    // up.
    Expect({{"WeaponIsClassCondition", "", true},
            {"WeaponLevelCondition", "", true},
            {"WeaponHasAmmoTypeCondition", "", false}},
           pistol);
    // The special ammo is stored per weapon index. Writing it changes the answer for the same
    // weapon object, so the condition must read the profile when it is asked.
    Profile().SetValue(ProfileKeys::RunSpecialAmmoEquipped(pistol->Definition().m_weaponIndex),
                       static_cast<int>(AmmoType::INCENDIARY));
    Expect({{"WeaponHasAmmoTypeCondition", "", true}}, pistol);
    WeaponIsDefintionCondition isPistol;
    // Without a definition the condition matches no weapon, not every weapon.
    EXPECT_FALSE(isPistol.ConditionMet(pistol));
    isPistol.m_weaponDefinition = Utils::GetWeaponDefinitionFromName("Pistol01");
    EXPECT_TRUE(isPistol.ConditionMet(pistol));

    // Ends the run by a direct call, so the test need not play the level to its finish.
    GameContext::Instance()->GameModeManager->RunCompleted();
    Expect({{"RunCompleteCondition", "", true}});
}

TEST_F(ConditionKinds, ACachedChanceRollsOnce)
{
    for (const bool isCached : {false, true})
    {
        RandomPercentChanceCondition chance;
        chance.m_chance = 0.5f;
        chance.m_cached = isCached;
        std::set<bool> answers;
        // At a chance of one half, 64 separate rolls all agree about once in 2^63 tries, so an
        // uncached condition practically always gives both answers. A cached one must repeat its
        // first roll and leaves a single entry in the set.
        for (int i = 0; i < 64; ++i)
            answers.insert(chance.ConditionMet());
        EXPECT_EQ(answers.size(), isCached ? 1u : 2u);
    }
}

TEST_F(ConditionKinds, AProfileValueIsSavedWithItsHint)
{
    ProfileValueCondition condition;
    // Only the hint is set and m_profileValue stays as constructed. Going to JSON and back must
    // yield "False" as the value, so the hint is filled in on saving; reading alone does not do
    // it, as the SFXMuted row with a default shows.
    condition.m_profileID.m_default = "False";
    const auto copy = ConditionDataHelper::FromJson(ConditionDataHelper::ToJson(condition));
    EXPECT_EQ(dynamic_cast<ProfileValueCondition&>(*copy).m_profileValue, "False");
}

} // namespace
