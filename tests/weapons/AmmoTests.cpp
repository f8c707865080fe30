/*
 * Tests how ammo definitions in different slots combine into the values of one weapon. The fixture
 * makes the Ammo part and owns the definitions; a test fills in a definition, hands it to the
 * permanent, boost or skin slot and reads the combined result. Empty slots leave multipliers at 1.
 */
#include "weapons/ammo/Ammo.h"

#include "support/GameFixture.h"

#include <gtest/gtest.h>

namespace
{

class AmmoTest : public GameTest
{
protected:
    AmmoTest() { m_ammo = AddPart<Ammo>("Ammo"); }

    /// Lives as long as the test.
    AmmoDefinition* Make(AmmoType type)
    {
        // Each definition has its own allocation, so pointers handed out earlier stay valid when
        // the vector grows.
        m_definitions.push_back(std::make_unique<AmmoDefinition>());
        m_definitions.back()->m_type = type;
        return m_definitions.back().get();
    }

    std::vector<std::unique_ptr<AmmoDefinition>> m_definitions;
    Ammo* m_ammo;
};

} // namespace

TEST_F(AmmoTest, ChangesNothingWhileNothingIsLoaded)
{
    EXPECT_EQ(m_ammo->GetDamageMultiplier(0), 1.0f);
    EXPECT_EQ(m_ammo->FireCooldownMultiplier(), 1.0f);
    EXPECT_EQ(m_ammo->PrimaryAmmoType(), AmmoType::STANDARD);
    EXPECT_EQ(m_ammo->DismembermentOverride(), DismemberType::None);
    EXPECT_EQ(m_ammo->AmmoDefinitionName(), "");
    EXPECT_EQ(m_ammo->SetAmmoType(AmmoType::CRITICAL, WeaponClass::PISTOL, 1), AmmoType::STANDARD);
}

TEST_F(AmmoTest, AddsDamageBonusesAndMultipliesAllElse)
{
    AmmoDefinition* permanent = Make(AmmoType::INCENDIARY);
    AmmoDefinition* boost = Make(AmmoType::FASTER_FIRING);
    permanent->m_damageMultiplier = 1.5f;
    boost->m_damageMultiplier = 1.2f;
    permanent->m_fireCooldownMultiplier = 0.8f;
    boost->m_fireCooldownMultiplier = 0.5f;
    m_ammo->SetWeaponPermanentAmmo(permanent);
    m_ammo->SetWeaponBoostAmmo(boost);

    // The bonuses add up to 1 + 0.5 + 0.2 = 1.7, where multiplying would give 1.8. The cooldowns
    // do multiply: 0.8 * 0.5 = 0.4.
    EXPECT_FLOAT_EQ(m_ammo->GetDamageMultiplier(0), 1.7f);
    EXPECT_FLOAT_EQ(m_ammo->FireCooldownMultiplier(), 0.4f);
    EXPECT_EQ(m_ammo->PrimaryAmmoType(), AmmoType::INCENDIARY);
}

// The initial falloff is subtracted once, the secondary one for each further target. Index 9 would
// give 1 - 0.25 - 8 * 0.1 = -0.05 and is held at 0.
TEST_F(AmmoTest, PiercingLosesStrengthWithEachTarget)
{
    AmmoDefinition* piercing = Make(AmmoType::PIERCING);
    piercing->m_penetrationInitialFalloff = 0.25f;
    piercing->m_penetrationSecondaryFalloff = 0.1f;
    m_ammo->SetWeaponSkinAmmo(piercing);

    EXPECT_FLOAT_EQ(m_ammo->GetDamageMultiplier(0), 1.0f);
    EXPECT_FLOAT_EQ(m_ammo->GetDamageMultiplier(1), 0.75f);
    EXPECT_FLOAT_EQ(m_ammo->GetDamageMultiplier(2), 0.65f);
    EXPECT_EQ(m_ammo->GetDamageMultiplier(9), 0.0f);
}

TEST_F(AmmoTest, TakesAllExplosivesForTheSameOnRequest)
{
    m_ammo->SetWeaponBoostAmmo(Make(AmmoType::EXPLOSIVE_SHOTGUN));
    EXPECT_TRUE(m_ammo->AmmoHasType(AmmoType::EXPLOSIVE, true));
    EXPECT_FALSE(m_ammo->AmmoHasType(AmmoType::EXPLOSIVE));
}
