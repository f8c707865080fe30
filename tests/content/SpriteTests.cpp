/*
 * Checks how the interface finds its pictures: definitions read from asset bundles are searched by
 * weapon, companion, stage or perk, and a miss ends in a substitute, null or an exception. The
 * Sprites fixture builds two bundles in memory and adds a UIManager and a
 * SpritesDefinitionManager, so that lookups through Utils and the static stage lookup work on this
 * content. Raising a phase change through Enter decides whether the manager keeps the definitions
 * it has loaded. The loading screen tips need none of this and test sorting alone.
 */
#include "support/GameFixture.h"

#include "companions/CompanionQueries.h"
#include "content/Definitions.h"
#include "content/companions/CompanionSpriteDefinitions.h"
#include "content/sprites/ChallengeSpriteDefinition.h"
#include "content/sprites/ChapterFinaleSpriteDefinitions.h"
#include "content/sprites/LeaderboardTierIcons.h"
#include "content/sprites/LoadingScreenTipList.h"
#include "content/sprites/SpritesDefinitionManager.h"
#include "content/sprites/StageImageSpriteDefinitions.h"
#include "content/sprites/WeaponPerkSpritesDefinitions.h"
#include "content/sprites/WeaponSpriteDefinitions.h"
#include "engine/controls/Images.h"
#include "profile/skins/WeaponSkinsManager.h"
#include "ui/UIManager.h"
#include "weapons/WeaponQueries.h"

#include <gmock/gmock.h>

using namespace testing;

namespace
{

class Sprites : public GameTest
{
protected:
    Sprites()
    {
        // The order matters to the tests: index 0 is the "ui" bundle, which one of them unloads by
        // position.
        m_bundles = {
            Bundle("ui",
                   {{"WeaponSpriteDefinitions.asset", R"({"type": "WeaponSpriteDefinitions",
                                "m_logoColourOverrides": [{"m_logoSuffix": "_army", "m_color": "#00ff00"}],
                                "m_definitions": [
                                    {"m_weaponName": "Pistol", "m_detailsSprite": "Pistol", "m_skinSpritesFormat": "Pistol_{0}"},
                                    {"m_weaponName": "Rifle", "m_detailsSprite": "Rifle", "m_logoDetailsSprite": "logo_army"}]})"},
                    {"CompanionSpriteDefinition.asset", R"({"type": "CompanionSpriteDefinitions",
                                "m_definitions": [{"CompanionName": "BorderCollie"}, {"CompanionName": "Shepherd"}]})"}},
                   {"Companions/UI/Logo/icon_companion_bordercollie.png"}),
            Bundle("menu_ui",
                   {{"StageImageSpriteDefinitions.asset",
                     R"({"type": "StageImageSpriteDefinitions", "m_chapters": [{"m_stageSprites": ["First"]}]})"}},
                   {"First.png", "UI/Textures/Weapons/Pistol.png", "UI/Textures/Weapons/Rifle.png",
                    "UI/Textures/Weapons/Skins/Pistol_3.png"})};
        m_game->UIManager = AddPart<UIManager>("UIManager");
        m_manager = AddPart<SpritesDefinitionManager>("SpritesDefinitionManager");
    }
    ~Sprites() override
    {
        // This body runs before the GameTest destructor, so the bundles are unloaded while the
        // game parts of the base still exist.
        for (engine::AssetBundle* bundle : m_bundles)
            bundle->Unload(true);
    }

    static engine::AssetBundle* Bundle(const std::string& name,
                                       const std::vector<std::pair<std::string, std::string>>& assets,
                                       const std::vector<std::string>& pictures)
    {
        engine::BundleWriter writer(name, {});
        for (const auto& [file, json] : assets)
            writer.Add(file, engine::ParseJson(json, file));
        // Pictures are written without any bytes, since the tests compare sprites by name and not
        // by content.
        for (const std::string& file : pictures)
            writer.Add(file, std::vector<std::byte>());
        return engine::AssetBundle::LoadFromMemory(writer.Finish());
    }
    void Enter(std::string_view phase) { m_game->UIManager->OnPhaseChangeBegin.Raise(phase, false, ""); }

    std::vector<engine::AssetBundle*> m_bundles;
    engine::Ref<SpritesDefinitionManager> m_manager;
};

TEST_F(Sprites, StayAsLongAsTheMenus)
{
    Enter("Menu");
    const engine::Ref<WeaponSpriteDefinitions> inMenu = &m_manager->WeaponSpriteDefinitions();
    const engine::Ref<StageImageSpriteDefinitions> stages = &m_manager->StageSpriteDefinitions();
    // Entering the same phase again must not reload: the weapon definitions stay the same object,
    // and Utils hands out that very one. Leaving for Game replaces them.
    Enter("Menu");
    EXPECT_EQ(&Utils::GetWeaponSpritesDefinition(), inMenu.get());
    Enter("Game");
    EXPECT_NE(&m_manager->WeaponSpriteDefinitions(), inMenu.get());
    EXPECT_NE(&m_manager->StageSpriteDefinitions(), stages.get());

    m_bundles[0]->Unload(true);
    // Taken off the list because the fixture's destructor would otherwise unload this bundle a
    // second time.
    m_bundles.erase(m_bundles.begin());
    // The companion definitions were not requested earlier in this test, so they must come from
    // the bundle that is now gone. The challenge definitions are in neither bundle.
    EXPECT_THROW(m_manager->CompanionSpriteDefinitions(), base::InvalidOperationError);
    EXPECT_THROW(Utils::GetChallengeSpritesDefinition(), base::InvalidOperationError);
}

TEST_F(Sprites, ShowAWeaponInItsSkin)
{
    AddWeapon("Pistol", R"({"m_weaponIndex": 1})");
    AddWeapon("Rifle", R"({"m_weaponIndex": 2})");
    AddWeapon("Bow", R"({"m_weaponIndex": 3})");
    MakeProfile();
    m_game->WeaponSkinsManager = AddPart<WeaponSkinsManager>("Skins");
    const WeaponSpriteDefinitions& sprites = Utils::GetWeaponSpritesDefinition();
    // A missing sprite becomes an empty name, so a failed lookup shows up as a mismatch and not as
    // a null dereference.
    const auto shown = [&](int weapon, int skin) -> std::string {
        const engine::Sprite* sprite =
            Utils::GetWeaponDetailsSprite(*Utils::GetWeaponDefinition(weapon), sprites, skin);
        return sprite ? sprite->Name() : "";
    };
    EXPECT_EQ(shown(1, Utils::WithoutSkin), "Pistol");
    EXPECT_EQ(shown(1, Utils::EquippedSkin), "Pistol"); // none is
    // The skin number goes into m_skinSpritesFormat: "Pistol_{0}" with 3 gives Pistol_3, which
    // lies in the Skins folder.
    EXPECT_EQ(shown(1, 3), "Pistol_3");
    EXPECT_EQ(shown(2, Utils::WithoutSkin), "Rifle");
    // Cleared so that the comparison below sees just the message caused by the Bow.
    m_errors.clear();
    // The Bow has a weapon definition but no sprite definition, so the first sprite definition
    // steps in. That substitute comes from Utils; FindById itself answers null for the same
    // weapon.
    EXPECT_EQ(shown(3, Utils::WithoutSkin), "Pistol");
    EXPECT_EQ(m_errors, engine::test::Lines{"WeaponLoadoutItem: unable to find sprite definition for Bow"});
    EXPECT_EQ(sprites.FindById(3), nullptr);
    EXPECT_EQ(sprites.FindSkinByIds(9, 0), nullptr);
}

TEST_F(Sprites, TintTheLogosOfSomeMakers)
{
    const WeaponSpriteDefinitions& sprites = m_manager->WeaponSpriteDefinitions();
    auto& image = *AddPart<engine::SpriteImage>("Logo");
    // Starting from red makes an untouched image distinguishable from a tinted one.
    image.SetColour(engine::Colour(1, 0, 0));
    sprites.OverrideLogoColor(*sprites.FindByName("Pistol"), image);
    EXPECT_EQ(image.GetColour(), engine::Colour(1, 0, 0));
    // The tint goes by the ending of the logo's name: logo_army ends in _army and turns green. No
    // such picture is in the bundles, so the name alone has to be enough.
    sprites.OverrideLogoColor(*sprites.FindByName("Rifle"), image);
    EXPECT_EQ(image.GetColour(), engine::Colour(0, 1, 0));
}

TEST_F(Sprites, FallBackWhereThereAreNone)
{
    EXPECT_EQ(StageImageSpriteDefinitions::GetStageSprite(0, 0)->Name(), "First");
    // One step past the last stage, one past the last chapter, and a negative for each. The
    // explicit std::pair gives the braced list its element type.
    for (const auto& [chapter, stage] : {std::pair(0, 1), {1, 0}, {-1, 0}, {0, -1}})
        EXPECT_EQ(StageImageSpriteDefinitions::GetStageSprite(chapter, stage), nullptr);

    // The definition holds no sprite name; the logo is found through the companion name in lower
    // case.
    EXPECT_EQ(Utils::GetCompanionSprites(0).LogoSprite()->Name(), "icon_companion_bordercollie");
    EXPECT_EQ(Utils::GetCompanionSprites(1).CompanionName, "Shepherd");
    // There are two companions, so ID 2 is out of range and gets the first one, with an error
    // logged.
    EXPECT_EQ(Utils::GetCompanionSprites(2).CompanionName, "BorderCollie");
    EXPECT_THAT(m_errors.back(), StartsWith("Companion Sprites does not contain this companion ID:2 ."));

    // Declared before the containers that point to them, so they are destroyed after them.
    engine::Sprite first, last;
    LeaderboardTierIcons tiers;
    tiers.m_sprites = {&first, &last};
    EXPECT_EQ(tiers.GetTierIcon(0), &first);
    // Too high a tier gets the last icon and an error, while a negative one gets null.
    EXPECT_EQ(tiers.GetTierIcon(2), &last);
    EXPECT_EQ(m_errors.back(), "Requesting icon for more tiers than we have: 2");
    EXPECT_EQ(tiers.GetTierIcon(-1), nullptr);

    WeaponPerkSpritesDefinitions perks;
    perks.m_definitions.resize(2);
    perks.m_definitions[0].m_menuUnavailableSprite = &first;
    // The fifth field is the HUD sprite.
    perks.m_definitions[1] = {WeaponClass::BOW, AmmoType::PIERCING, nullptr, nullptr, &last};
    EXPECT_EQ(perks.GetHUDSprite(WeaponClass::BOW, AmmoType::PIERCING), &last);
    // No entry pairs BOW with CRITICAL, so the first definition answers, and the flag selects its
    // unavailable sprite.
    EXPECT_EQ(perks.GetMenuSprite(WeaponClass::BOW, AmmoType::CRITICAL, true), &first);
    EXPECT_EQ(m_errors.back(), "Couldn't find WeaponPerkSpritesDefinition for class: BOW, ammo: CRITICAL");
}

TEST(LoadingScreenTips, ComeInTheOrderOfTheStory)
{
    LoadingScreenTipList list;
    const struct
    {
        // A forceOnStage of -1 means the tip is not tied to a stage.
        int number, unlockStage, forceOnStage;
    } tips[] = {{9, 2, -1}, {1, 2, -1}, {5, 0, -1}, {8, 2, 7}, {7, 2, 3}};
    for (const auto& [number, unlockStage, forceOnStage] : tips)
    {
        LoadingScreenTip& tip = list.m_tips.emplace_back();
        tip.m_tipNumber = number;
        tip.m_unlockStage = unlockStage;
        tip.m_forceOnStage = forceOnStage;
    }
    list.Sort();
    std::string order;
    for (const LoadingScreenTip& tip : list.m_tips)
        order += std::to_string(tip.m_tipNumber);
    // The unlock stage comes first, which puts 5 in front. Among the tips of stage 2, forced ones
    // lead by their stage (7 at 3, 8 at 7), then the rest follow by number (1, 9). Sorting
    // forceOnStage as a plain number would put the -1 tips ahead.
    EXPECT_EQ(order, "57819");
}

} // namespace
