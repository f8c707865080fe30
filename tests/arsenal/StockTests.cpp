// What the arsenal holds besides weapons, and that nothing was built for the shelf.

#include "base/Format.h"
#include "content/Definitions.h"
#include "content/GameBalancingManager.h"
#include "content/economy/GachaDefinitions.h"
#include "content/sprites/WeaponSpriteDefinitions.h"
#include "content/weapons/WeaponAdditionalDetails.h"
#include "engine/assets/AssetBundle.h"
#include "engine/assets/Assets.h"
#include "engine/data/DataNode.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/SkinnedMeshRenderer.h"
#include "engine/types/ValueType.h"
#include "profile/SpecialAmmoHelpers.h"
#include "profile/skins/WeaponSkinsDefinition.h"
#include "run/ArmedRun.h"
#include "text/Localisation.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/WeaponQueries.h"
#include "weapons/abilities/SecondaryFireComponent.h"
#include "weapons/ammo/Ammo.h"
#include "weapons/ammo/AmmoComponent.h"
#include "weapons/projectiles/ProjectileComponent.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"

#include <map>
#include <set>

using testing::IsEmpty;

namespace
{

/// Components that no weapon, projectile or skin carries, and why that is so.
const std::map<std::string, std::string> Unused = {
    {"DataSwapComponent", "a base class"},
    {"EnemyShotImpactComponent", "on Quill, who fires at the player from the lock"},
    {"SecondaryFireComponent", "a base class"},
    {"SpecialRoundComponent", "a base class"},
};

using Names = std::set<std::string>;

void AddKindsOfRecords(const WeaponComponentLoader& loader, Names& kinds)
{
    for (const engine::Field& field : WeaponComponentLoader::StaticType().Fields())
    {
        const void* value = field.In(&loader);
        if (!field.valueType->Write(value).Find("m_active"))
            continue;
        if (const auto& record = *static_cast<const WeaponComponentData*>(value); record.ShouldCreateComponent())
            kinds.insert(record.GetComponentType().Name());
    }
}

/// On templates, or made from the records of a weapon's level.
Names ComponentsInUse()
{
    Names kinds;
    for (engine::AssetBundle* bundle : engine::AssetBundle::All())
    {
        if (bundle->Name() == "level_weapons" || bundle->Name() == "level_companions")
            for (const auto* object : bundle->LoadAll<engine::SceneObject>())
                for (const auto* part : object->GetComponentsInChildren<engine::Component>(engine::Inactive::Include))
                    kinds.insert(part->GetType().Name());
        for (const auto* weapon : bundle->LoadAll<WeaponDefinition>())
            for (const WeaponLevelDefinition& level : weapon->m_weaponLevels)
                AddKindsOfRecords(level.m_componentLoader, kinds);
    }
    return kinds;
}

class Stock : public ArmedRunTest
{
protected:
    static const auto& Weapons() { return Game().BalancingManager->WeaponDefinitions(); }
    static const auto& Ammunition() { return Game().BalancingManager->GachaDefinitions()->m_AmmoDefinitions; }

    /// Stands at the start of the road with it. What else is chosen has to be in the profile.
    void StandWith(const WeaponDefinition& weapon, AmmoType ammunition = AmmoType::STANDARD)
    {
        const auto choose = [&] {
            Profile().SetValue(ProfileKeys::RunWeaponSlotContents(0), weapon.Name());
            SpecialAmmoHelpers::SetSelectedAmmo(weapon.m_class, weapon.m_weaponIndex, ammunition, true, false);
        };
        if (const engine::Ref<WorldManager> last = World()) // quicker than through the menus
        {
            choose();
            UI().Trigger("Retry");
            StepUntil([&] { return !last; });
            WaitForLevel();
        }
        else
            EnterRun("Country", choose);
        m_hands = engine::SceneObject::Create("Hands")->AddComponent<PlayerInput>();
        m_hands->SetEnabled(false);
        Attack().SetPlayerInput(m_hands.get());
        StandStill();
    }
    bool KillsAWalker()
    {
        ZombieSpawnData wanted;
        wanted.NewZombiePos = World()->m_playerPhysics->Transform().Position() + engine::Vector3(0.0f, 0.0f, 8.0f);
        wanted.NewZombieSpeed = 0.0f;
        wanted.ZombieProx = ZombieProxy::Easy;
        wanted.LyingDownChanceOverride = wanted.EatingChanceOverride = wanted.AlertOverride = 0.0f;
        const auto& walker = *Game().ZombieManager->SpawnZombie(wanted)->GetComponent<ZombieBehaviour>();
        for (int frame = 0; frame < 300 && !walker.IsDead(); ++frame, Step())
            m_hands->Attacking = frame % 50 < 48;
        return walker.IsDead();
    }
    static Names MeshesInHand()
    {
        Names meshes;
        for (const auto* part : Attack().EquippedWeapon()->WeaponModel->GetComponentsInChildren<engine::Renderer>())
            if (const engine::Mesh* mesh = part->SharedMesh())
                meshes.insert(mesh->Name());
        return meshes;
    }
};

using LongStock = Stock;

} // namespace

TEST_F(Stock, EveryComponentIsOnAWeaponOrAProjectile)
{
    StartRun();
    const Names used = ComponentsInUse();
    Names idle;
    for (const engine::Type* base : {&WeaponComponent::StaticType(), &ProjectileComponent::StaticType()})
        for (const engine::Type* kind : engine::TypeRegistry::DerivedFrom(*base))
            if (!kind->IsAbstract() && !used.contains(kind->Name()))
                idle.insert(kind->Name());
    for (const auto& [kind, reason] : Unused)
        EXPECT_TRUE(idle.erase(kind)) << kind << " is in use, or gone, but listed as: " << reason;
    for (const std::string& kind : idle)
        ADD_FAILURE() << kind << " is on nothing: give it to a weapon, or list it with the reason";
}

TEST_F(Stock, TheArmorySaysWhatEachSecondButtonDoes)
{
    StartRun();
    for (const auto& weapon : Weapons())
    {
        if (!weapon->m_visibleInWeaponry || weapon->m_prefabName.empty())
            continue;
        const auto* model =
            engine::Assets::Load<engine::SceneObject>("level_weapons", "Weapons/Prefabs/" + weapon->m_prefabName);
        ASSERT_TRUE(model) << weapon->Name();
        const auto* ability = model->GetComponentInChildren<SecondaryFireComponent>(engine::Inactive::Include);
        EXPECT_EQ(ability != nullptr, weapon->m_additionalDetails != nullptr) << weapon->Name();
        if (const auto& details = weapon->m_additionalDetails)
            EXPECT_TRUE(details->m_abilityIcon) << weapon->Name();
    }
}

TEST_F(Stock, EachClassWinsTwoKindsOfAmmunitionAndEachKindIsWon)
{
    StartMenus();
    std::map<WeaponClass, int> ofClass;
    std::set<AmmoType> kinds;
    for (const GachaAmmoDefinition& ammunition : Ammunition())
    {
        ++ofClass[ammunition.m_weaponClass];
        kinds.insert(ammunition.m_ammoType);
        const std::string title = base::EnumToText(ammunition.m_weaponClass) + "_" +
                                  SpecialAmmoHelpers::GetAmmoTypeStringTableKey(ammunition.m_ammoType);
        EXPECT_THAT(Localisation::Translate(title), testing::Not(testing::HasSubstr(title)));
    }
    for (const auto& weapon : Weapons())
        if (weapon->m_equippable)
            EXPECT_EQ(ofClass[weapon->m_class], 2) << weapon->Name();
    EXPECT_EQ(kinds.size(), static_cast<size_t>(AmmoType::NUM_AMMO) - 1);
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(Stock, SkinsHaveNamesAndPicturesAndTheBestHaveAmmunition)
{
    StartMenus();
    for (const auto& weapon : Weapons())
    {
        if (!weapon->m_skinsDefinition)
            continue;
        for (const WeaponSkinData& skin : weapon->m_skinsDefinition->m_skins)
        {
            SCOPED_TRACE(skin.m_name);
            const int index = weapon->m_weaponIndex;
            EXPECT_EQ(Localisation::Translate(base::Format("SKIN_NAME_{0}_{1}", index, skin.m_id)), skin.m_name);
            EXPECT_TRUE(skin.m_skinIcon);
            EXPECT_TRUE(Utils::GetWeaponSpritesDefinition().FindSkinByIds(index, skin.m_id));
            EXPECT_EQ(skin.m_ammoType != AmmoType::STANDARD, skin.m_rarity >= WeaponSkinRarity::Epic);
            EXPECT_NE(skin.m_ammoType, AmmoType::MORE_STARTING_AMMO) << "it counts only where it is chosen";
        }
    }
}

TEST_F(Stock, WhoeverCanCarryMoreStartsWithMore)
{
    StartMenus();
    StandWith(*Utils::GetWeaponDefinitionFromName("Lineman"), AmmoType::MORE_CAPACITY); // full at every start
    const AmmoComponent& rounds = *Attack().EquippedWeapon()->AmmoComponent();
    EXPECT_GT(rounds.AmmoCount() + rounds.AmmoStored(), rounds.MaxAmmo());
    EXPECT_EQ(rounds.AmmoCount() + rounds.AmmoStored(), rounds.ModifiedMaxAmmo());
}

TEST_F(LongStock, EveryWeaponKillsWithTheAmmunitionOfItsClass)
{
    StartMenus();
    for (const auto& weapon : Weapons())
        for (const GachaAmmoDefinition& ammunition : Ammunition())
        {
            if (!weapon->m_equippable || weapon->m_class != ammunition.m_weaponClass)
                continue;
            SCOPED_TRACE(weapon->Name() + " with " + base::EnumToText(ammunition.m_ammoType));
            StandWith(*weapon, ammunition.m_ammoType);
            EXPECT_TRUE(Attack().EquippedWeapon()->Ammo->AmmoHasType(ammunition.m_ammoType));
            EXPECT_TRUE(KillsAWalker());
            EXPECT_THAT(std::exchange(m_errors, {}), IsEmpty());
        }
}

TEST_F(LongStock, EverySkinIsSeenInTheHandAndBringsItsAmmunition)
{
    StartMenus();
    for (const auto& weapon : Weapons())
    {
        if (!weapon->m_skinsDefinition)
            continue;
        StandWith(*weapon);
        std::set<Names> looks = {MeshesInHand()};
        for (const WeaponSkinData& skin : weapon->m_skinsDefinition->m_skins)
        {
            SCOPED_TRACE(skin.m_name);
            Profile().SetValue(ProfileKeys::RunWeaponSkin(weapon->m_weaponIndex), skin.m_id);
            StandWith(*weapon);
            EXPECT_TRUE(looks.insert(MeshesInHand()).second) << "it looks like another";
            EXPECT_EQ(Attack().EquippedWeapon()->Ammo->PrimaryAmmoType(), skin.m_ammoType);
            EXPECT_TRUE(KillsAWalker());
            EXPECT_THAT(std::exchange(m_errors, {}), IsEmpty());
        }
    }
}
