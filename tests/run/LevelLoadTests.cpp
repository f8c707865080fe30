#include "content/weapons/WeaponDefinition.h"
#include "engine/objects/Objects.h"
#include "engine/picture/Picture.h"
#include "engine/picture/ShaderSet.h"
#include "engine/sound/Sound.h"
#include "game/GameModeManager.h"
#include "player/attacking/PlayerAttack.h"
#include "presentation/sound/AudioManager.h"
#include "presentation/sound/InGameAudio.h"
#include "run/LevelFixture.h"
#include "ui/hud/UIHUD.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/WeaponQueries.h"
#include "zombies/ZombieAnimationManager.h"
#include "zombies/ZombieManager.h"

#include <gmock/gmock.h>

using engine::Sound;
using testing::ElementsAre;
using testing::IsEmpty;

namespace
{

class LevelLoadTest : public LevelTest
{
protected:
    void LoadWithOverrides(const std::vector<std::string>& names)
    {
        EnterRun("Country", [&] {
            using namespace ProfileKeys;
            auto name = names.begin();
            for (const std::string_view key : {RunLevelZombieProxyOverride, RunLevelWeaponSpawnDefOverride,
                                               RunLevelZombieSpawnDefOverride, RunLevelLightingOverride})
                Profile().SetValue(key, *name++);
        });
    }
    static std::vector<std::string> TileNames()
    {
        std::vector<std::string> names;
        for (const auto& tile : World()->m_groundTiles)
            names.push_back(tile->GetObject()->Name());
        return names;
    }
};

TEST_F(LevelLoadTest, MakesItsShadersReady)
{
    EnterRun("Country");
    const auto& sets = World()->m_levelDefinition->m_preloadedShaders;
    ASSERT_FALSE(sets.empty());
    EXPECT_TRUE(sets.front() && sets.front()->IsWarm());
}

TEST_F(LevelLoadTest, TakesWhatTheMenusChoseInPlaceOfTheLevelsOwn)
{
    LoadWithOverrides({"_PZR_Default", "None", "Fast", "Night"});
    EXPECT_EQ(World()->m_levelLightingDefinition->Name(), "Night");
    EXPECT_EQ(World()->m_lightsInstance->Name(), "Night");
    EXPECT_EQ(engine::Picture::Look().fogEnd, World()->m_levelLightingDefinition->m_fogEndDistance);
    EXPECT_TRUE(Sound::IsActive("SFX/Environment/NightAtmos"));
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(LevelLoadTest, KeepsTheLevelsOwnWhereAChoiceIsMissing)
{
    LoadWithOverrides({"A", "B", "C", "D"});
    EXPECT_EQ(World()->m_levelLightingDefinition->Name(), "Dusk");
    EXPECT_THAT(m_errors,
                testing::IsSupersetOf(
                    {"Proxy Zombie Resource override not found: A", "Weapon Crate Spawn Def override not found: B",
                     "Zombie Spawn Def override not found: C", "Level Lighting Definition override not found: D"}));
    EXPECT_TRUE(StepUntil([] { return !World()->m_zombieManager->Zombies().empty(); }));
}

TEST_F(LevelLoadTest, TellsZombiesOfTheLookThatAWeaponGivesThem)
{
    ZombieMaterialData* look = nullptr;
    EnterRun("Country", [&] {
        look = &Utils::GetWeaponsUsedByLevel(0)->m_materialData;
        look->m_active = true;
    });
    EXPECT_EQ(World()->m_zombieManager->ExtraMaterialData, look);
}

TEST_F(LevelLoadTest, TakesTheMovementsOfItsZombiesAlong)
{
    EnterRun("Country");
    const auto usual = BundledObject::CreateFromPath<ZombieAnimationManager::ZombieAnimationSetResource>(
        "level_zombies", "ZombieAnimationSets/Dead");
    EXPECT_TRUE(usual.IsLoaded());
    LeaveRun();
    EXPECT_FALSE(usual.IsLoaded());
}

TEST_F(LevelLoadTest, ReplacesLampsOnlyByOthers)
{
    EnterRun("Country");
    const engine::Ref<engine::SceneObject> lamps = World()->m_lightsInstance;
    World()->RefreshLighting(World()->m_levelLightingDefinition.get());
    EXPECT_TRUE(lamps);
    const float fogEnd = engine::Picture::Look().fogEnd;
    World()->RefreshLighting(nullptr);
    EXPECT_FALSE(lamps);
    EXPECT_EQ(engine::Picture::Look().fogEnd, fogEnd);
}

TEST_F(LevelLoadTest, LeavesOutTilesWithoutASize)
{
    Prepare([](LevelDefinition& level, LevelDefinitionHeader&) {
        level.m_pendingTiles[1].m_tileDefinition->m_groundTileDefinition->m_tileWidth = 0;
    });
    EnterRun("Country");
    EXPECT_THAT(m_errors, testing::Contains(testing::HasSubstr("a tile without ground or size")));
    EXPECT_THAT(TileNames(), testing::Not(testing::Contains(testing::HasSubstr(",100)"))));
}

TEST_F(LevelLoadTest, LetsTilesBeLaidOutByHand)
{
    Prepare([](LevelDefinition& level, LevelDefinitionHeader&) { level.m_pendingTiles.resize(4); });
    EnterRun("Country");
    World()->ForceSpawnAllTiles();
    ASSERT_EQ(World()->m_groundTiles.size(), 4u);
    World()->RemoveGroundTile(*World()->m_groundTiles[1]);
    World()->m_groundTiles[0]->Transform().SetPosition({-60, 0, 250});
    World()->FixGroundTilePositions();
    EXPECT_THAT(TileNames(), ElementsAre("CountryTile03(-60,0)", "CountryTile01(-60,100)", "CountryTile01(-60,200)"));
}

TEST_F(LevelLoadTest, HasAnAirForEveryPlace)
{
    using Air = LevelLightingDefinition::AmbientAudio;
    EnterRun("Country");
    for (int air = 0; air <= static_cast<int>(Air::BittenWithHeartbeat); ++air)
    {
        World()->m_levelLightingDefinition->m_ambientAudio = static_cast<Air>(air);
        World()->OnLevelLoaded.Raise(*World()->m_levelDefinition);
        const std::string_view event = GameContext::Instance()->InGameAudio->CurrentAtmosEvent();
        EXPECT_EQ(Sound::IsActive(event), static_cast<Air>(air) != Air::LevelDefined) << event;
        GameContext::Instance()->AudioManager->RemoveGameSFXComponents();
    }
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(LevelLoadTest, HandsOverAWeaponThatIsHeard)
{
    EnterRun("Country");
    PlayerAttack& attack = *GameContext::Instance()->PlayerAttack;
    const auto isHeard = [&attack](const std::string& what) {
        return Sound::IsActive("SFX/Weapon/" + attack.EquippedWeapon()->Definition().Name() + "/" + what,
                               World()->m_playerPhysics.get());
    };
    EXPECT_TRUE(attack.PrimaryWeaponIsEquipped());
    EXPECT_TRUE(isHeard("Pickup"));
    Step(60);
    EXPECT_FALSE(isHeard("Equip"));
    attack.EquipWeapon(PlayerAttack::PrimaryWeaponListIndex, false);
    EXPECT_TRUE(isHeard("Equip"));
}

TEST_F(LevelLoadTest, LeadsTheWinnerOffBetweenBlackBars)
{
    Prepare([](LevelDefinition& level, LevelDefinitionHeader&) {
        PendingPropData& bale = level.m_pendingTiles[0].m_pendingProps.emplace_back();
        bale.m_prefab = engine::Assets::Load<engine::SceneObject>("level_environment", "Props/HayBale");
        bale.m_spawnPos = {0.2f, 0, 15};
        bale.m_scale = engine::Vector3::One();
        level.m_pendingTiles[0].OnAfterLoad();
    });
    EnterRun("Country");
    const auto game = GameContext::Instance();
    const engine::SceneObject& bar = *game->HUD->IntroCutsceneBlackBars().at(0);
    EXPECT_FALSE(bar.ActiveSelf());
    game->HUD->IntroSkipButton()->SetActive(true);
    game->HUD->InputNode()->SetActive(true);
    game->GameModeManager->RunCompleted();
    Step(50);
    EXPECT_FALSE(game->HUD->IntroSkipButton()->ActiveSelf()) << "a run ends once";
    EXPECT_FALSE(game->HUD->UINode()->ActiveSelf());
    EXPECT_FALSE(game->HUD->InputNode()->ActiveSelf());
    EXPECT_TRUE(bar.ActiveInHierarchy());
    EXPECT_NEAR(bar.Transform().LocalScale().y, 0.5f, 0.05f);
    EXPECT_LT(World()->m_playerPhysics->Transform().Position().x, -0.3f) << "round what is in the way";
    WaitForScreen("StageChallengeResults");
    EXPECT_THAT(m_errors, IsEmpty());
}

} // namespace
