#include "Make.h"
#include "content/levels/LevelGenerator.h"
#include "content/levels/LevelLightingDefinition.h"
#include "content/spawning/ProxyZombies.h"
#include "content/spawning/ProxyZombiesTable.h"
#include "content/spawning/SectionValue.h"
#include "content/spawning/StoryProxyZombies.h"
#include "content/spawning/WeaponCrateSpawnDefinition.h"
#include "content/spawning/ZombieSpawnDefinition.h"
#include "game/world/TileDefinition.h"
#include "support/ScriptedRandom.h"

using namespace testing;

namespace
{

TEST(SectionValue, GoesFromStartToEnd)
{
    // The value runs in a straight line from start to end: 2 + (10 - 2) * 0.5 = 6. Progress
    // outside 0 to 1 is held at the nearer end.
    EXPECT_EQ(SectionValue(2, 10).At(0.5f), 6);
    EXPECT_EQ(SectionValue(2, 10).At(1.5f), 10);
    EXPECT_EQ(SectionValue(2, 10).At(0), 2);
    EXPECT_EQ(SectionValue(2, 10).At(-1), 2) << "a section without end";
    // An end of -1 stands for no end value, so the start holds. Taken as a number it would give
    // 0.5 here.
    EXPECT_EQ(SectionValue(2, -1).At(0.5f), 2);

    SectionValue curved(2, 10);
    // The curve replaces the plain progress: 2 + 8 * 3 = 26, which is cut back to 10.
    curved.curve = engine::Curve::Constant(3.0f);
    EXPECT_EQ(curved.At(0.5f), 10) << "never beyond the end";
}

TEST(SectionRange, DrawsOnlyWhereThereIsARange)
{
    // A range without an upper bound answers 3 and leaves the random source alone; the scripted 7
    // is for the second range.
    ScriptedRandom random({7});
    EXPECT_EQ(SectionRange(3).Draw(0.5f), 3);
    EXPECT_THAT(random.TakeDraws(), IsEmpty());
    EXPECT_EQ(SectionRange(3, 9).Draw(0.5f), 7);
    EXPECT_THAT(random.TakeDraws(), ElementsAre("float 3 9"));
}

TEST(ZombieSpawnSection, TakesItsNumbersByTheirNames)
{
    // Flat JSON keys end up in nested values: m_spawnDelayMinEnd becomes the end of
    // m_spawnDelay.min.
    const auto section = Make<ZombieSpawnSection>(R"({"m_spawnDelayMinStart": 3, "m_spawnDelayMinEnd": 1,
        "m_spawnDelayMaxStart": 5, "m_spawnDelayMaxCurve": [[0, 0], [1, 1]], "m_spawnClumpChanceEnd": 0.5})");
    EXPECT_EQ(section->m_spawnDelay.min.At(1), 1);
    EXPECT_EQ(section->m_spawnDelay.max.start, 5);
    EXPECT_TRUE(section->m_spawnDelay.max.curve.HasKeys());
    // No start is given, so it counts as 0, and halfway to 0.5 is 0.25.
    EXPECT_EQ(section->m_spawnClumpChance.At(0.5f), 0.25f);
    EXPECT_EQ(section->m_spawnXLeftDistance.max.start, 16);
}

TEST(ZombieSpawnDefinition, PlacesItsSections)
{
    const auto definition = Make<ZombieSpawnDefinition>(R"({"m_ZombieSpawnSections": [
        {"m_zPosStartPercentage": 0.2501}, {"m_zPosStartMetres": 120}, {}]})");
    // Init turns percentages into metres and orders the sections by start. For a length of 2000
    // the starts are 500 (from 500.2), 120 and 0, so the authored order is reversed. A section
    // ends where the next one starts, and the last gets -1.
    definition->Init(2000, true);
    const auto& sections = definition->m_ZombieSpawnSections;
    EXPECT_EQ(sections[0].m_zPosStart, 0);
    EXPECT_EQ(sections[0].m_zPosEnd, 120);
    EXPECT_EQ(sections[1].m_zPosEnd, 500) << "whole metres";
    EXPECT_EQ(sections[2].m_zPosEnd, -1);

    // A percentage of zero length is 0, so the starts are now 0, 0 and 120, and index 1 holds a
    // different section than before.
    definition->Init(0, true); // without end
    EXPECT_EQ(definition->m_ZombieSpawnSections[1].m_zPosStart, 0);

    const auto boss = Make<ZombieSpawnSection>("{}");
    ZombieSpawnDefinition::TempOverride = boss.get();
    EXPECT_EQ(sections[1].Section(), boss.get());
    // The override is static while boss goes out of scope with this test, so it has to be cleared
    // before other code calls Section().
    ZombieSpawnDefinition::TempOverride = nullptr;
    EXPECT_EQ(sections[1].Section(), nullptr);
}

TEST(ProxyZombiesTable, FindsWhoStandsForWhom)
{
    // Names match by position: Easy and Ghouls both sit at index 0. Last sits at index 2, past the
    // two Wraithbane names, so it has no counterpart.
    const auto table = Make<ProxyZombiesTable>(R"({"m_entries": [
        {"m_proxyZombiesType": "Zombies", "m_resources": ["Easy", "Hard", "Last"]},
        {"m_proxyZombiesType": "Wraithbane", "m_resources": ["Ghouls", ""]}]})");
    using Result = ProxyZombiesTable::EquivalentPZRResult;
    struct Case
    {
        const char* name;
        ProxyZombiesType type;
        Result result;
        const char* found;
    };
    // When the swap fails for a known name, the path still leads to the resource asked for; the
    // result code is what tells the cases apart.
    for (const Case& test : {Case{"Easy", ProxyZombiesType::Wraithbane, Result::EquivalentFound, "Ghouls"},
                             Case{"Ghouls", ProxyZombiesType::Zombies, Result::EquivalentFound, "Easy"},
                             Case{"Hard", ProxyZombiesType::Zombies, Result::SameFound, "Hard"},
                             Case{"Hard", ProxyZombiesType::Wraithbane, Result::EquivalentNotFound, "Hard"},
                             Case{"Last", ProxyZombiesType::Wraithbane, Result::EquivalentNotFound, "Last"},
                             Case{"Easy", ProxyZombiesType::Grandmatch, Result::TypeNotFound, "Easy"}})
    {
        std::string path;
        EXPECT_EQ(table->GetEquivalentPZR(test.name, test.type, path), test.result) << test.name;
        EXPECT_EQ(path, std::string("level_zombies:ZombieProxyResources/") + test.found);
    }
    // Filled beforehand to show that an unknown name overwrites the caller's old text.
    std::string path = "before";
    EXPECT_EQ(table->GetEquivalentPZR("Nobody", ProxyZombiesType::Zombies, path), Result::NameNotFound);
    EXPECT_EQ(path, "");
}

TEST(StoryProxyZombies, GrowHarderWithTheStory)
{
    const auto story = Make<StoryProxyZombies>(R"({"m_proxyZombieSelections": [
        {"m_startingChapterIndex": 2, "m_startingStageIndex": 3, "m_recommendedWeaponLevel": 5},
        {"m_startingChapterIndex": 3, "m_recommendedWeaponLevel": 3},
        {"m_zombieResourceContainer": {"ResourcePath": "First"}, "m_eliteZombieResourceContainer": {"ResourcePath": "Elite"}}]})");
    const auto chapterAt = [&](int chapter, int stage) {
        return story->GetProxyZombieSelectionForStage(chapter, stage).m_startingChapterIndex;
    };
    // Queries count from 0 but starting indices from 1: chapter 1, stage 2 is the third stage of
    // the second chapter, just where the first listed selection begins.
    EXPECT_EQ(chapterAt(1, 1), 1);
    EXPECT_EQ(chapterAt(1, 2), 2);
    EXPECT_EQ(chapterAt(7, 0), 3);
    EXPECT_EQ(story->GetProxyZombiesForStage(0, 0, false).ResourcePath, "First");
    EXPECT_EQ(story->GetProxyZombiesForStage(0, 0, true).ResourcePath, "Elite");
    // The last that a weapon is good enough for.
    EXPECT_EQ(story->GetProxyZombiesSelectionForWeapon(2).m_startingChapterIndex, 1);
    EXPECT_EQ(story->GetProxyZombiesSelectionForWeapon(4).m_startingChapterIndex, 3);
    // Level 5 is enough for all three selections. The one furthest into the story wins, though it
    // recommends 3 and an earlier one 5.
    EXPECT_EQ(story->GetProxyZombiesSelectionForWeapon(5).m_startingChapterIndex, 3);
}

TEST(LevelGenerator, LaysTilesByWhereTheRunIs)
{
    const auto generator = Make<LevelGenerator>(R"({"m_levelSections": [
        {"m_zPosStart": 500, "m_zPosEnd": 500, "m_tileOptions": [{"m_weightCurve": {"linear": [[0, 0], [1, 4]]}}]},
        {"m_zPosStart": 0, "m_zPosEnd": 500, "m_tileOptions": [{"m_weightCurve": {"linear": [[0, 1], [1, 0]]}}, {}]}]})");
    const auto weights = [&](float zPos) {
        std::vector<float> found;
        for (const auto& option : generator->GetTileDefinitionOptions(zPos))
            found.push_back(option.m_selectionWeight);
        return found;
    };
    generator->Init();
    EXPECT_THAT(weights(0), ElementsAre(1, 0));
    // Weights follow the progress through the section: 250 of 500 is 0.5, where the falling line
    // gives 0.5. The option without a curve weighs 0.
    EXPECT_THAT(weights(250), ElementsAre(FloatEq(0.5f), 0));
    // The shared border belongs to the section that starts there. Its length of 0 cannot be
    // divided by, so progress counts as 1 and the curve gives 4.
    EXPECT_THAT(weights(500), ElementsAre(4)) << "a section without length counts as finished";
    EXPECT_THAT(weights(-1), IsEmpty());
    EXPECT_EQ(generator->GetRandomTileDefinition(-1), nullptr);
}

TEST(LevelLightingDefinition, ShowsGroundFogAsTheDeviceCan)
{
    const auto lighting = Make<LevelLightingDefinition>(R"({"m_ambientLightColour": "#ff0000", "m_fogColour": "#00ff00",
        "m_heightFogEnabled": true, "m_heightFogSettings": {"m_fogDensity": 0.5, "m_fogColour": "#0000ff"},
        "m_look": {"stars": 0.25, "fog": {"strength": 2}}})");
    // Low quality drops the height fog but lends its blue to the ordinary fog. Medium shows both,
    // each in its own settings.
    const engine::SceneLook weak = lighting->Look(QualitySetting::Low);
    EXPECT_EQ(weak.fog.colour, engine::Colour::FromBytes(0, 0, 255));
    EXPECT_EQ(weak.heightFogDensity, 0);
    const engine::SceneLook strong = lighting->Look(QualitySetting::Medium);
    EXPECT_EQ(strong.fog.colour, engine::Colour::FromBytes(0, 255, 0));
    EXPECT_EQ(strong.heightFogDensity, 0.5f);
    EXPECT_EQ(strong.ambientUp.colour, engine::Colour::FromBytes(255, 0, 0));
    EXPECT_EQ(strong.stars, 0.25f);
    EXPECT_EQ(strong.fog.strength, 2);

    // With height fog switched off there is no colour to lend, so Low keeps the ordinary green.
    lighting->m_heightFogEnabled = false;
    EXPECT_EQ(lighting->Look(QualitySetting::Low).fog.colour, engine::Colour::FromBytes(0, 255, 0));
    EXPECT_EQ(lighting->Look(QualitySetting::Max).heightFogDensity, 0);
}

} // namespace
