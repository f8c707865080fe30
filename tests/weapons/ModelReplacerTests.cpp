/*
 * Swaps a weapon's model for another and checks that a component on the weapon ends up pointing at
 * the matching new parts. Old and new parts correspond by their path below the root, which is why
 * both models are built by the same function. Wiring holds one reference of each sort that
 * matters: to a component, to an object outside the weapon, to a base class, and to objects in a
 * list within a record.
 */
#include "weapons/models/WeaponModelReplacer.h"

#include "engine/objects/Objects.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/SphereCollider.h"
#include "engine/types/TypeBuilder.h"
#include "support/Fields.h"
#include "support/GameFixture.h"
#include "weapons/models/WeaponAnimations.h"

#include <gmock/gmock.h>

using engine::Ref;
using engine::SceneObject;
using testing::ElementsAre;
using testing::HasSubstr;

namespace
{

// Puts references two levels deep, in a list inside a record, where a look at a component's direct
// fields would miss them.
struct Sights
{
    ENGINE_RECORD(Sights)

    std::vector<Ref<SceneObject>> m_parts;
};

void Sights::Describe(engine::TypeBuilder<Sights>& type)
{
    type.Field("m_parts", &Sights::m_parts);
}

class Wiring : public engine::Component
{
    ENGINE_TYPE(Wiring, engine::Component)

public:
    Ref<WeaponAnimations> m_animations;
    Ref<SceneObject> m_owner;
    Ref<engine::Collider> m_shape;
    Sights m_sights;
};

void Wiring::Describe(engine::TypeBuilder<Wiring>& type)
{
    // Describes the fields to the engine's type system, through which code that does not know this
    // class can find its references.
    type.Field("m_animations", &Wiring::m_animations)
        .Field("m_owner", &Wiring::m_owner)
        .Field("m_shape", &Wiring::m_shape)
        .Field("m_sights", &Wiring::m_sights);
}

SceneObject* MakeModel()
{
    SceneObject* model = SceneObject::Create("Model");
    // The inner call runs first and makes the barrel, so the path to the muzzle is "Barrel/Muzzle"
    // in each model.
    SceneObject::Create("Muzzle", SceneObject::Create("Barrel", model))->AddComponent<WeaponAnimations>();
    return model;
}

using ModelReplacerTest = GameTest;

TEST_F(ModelReplacerTest, KeepsAWeaponWiredToItsParts)
{
    SceneObject* weapon = MakeModel();
    SceneObject* oldMuzzle = weapon->FindChild("Barrel/Muzzle");
    // Tag and layer are set on the old muzzle only, so finding them on the new one proves that
    // they were carried over.
    oldMuzzle->SetTag("MuzzleFlashLocater");
    oldMuzzle->SetLayer(17);
    SceneObject* player = SceneObject::Create("Player");
    Wiring& wiring = *weapon->AddComponent<Wiring>();
    wiring.m_animations = oldMuzzle->GetComponent<WeaponAnimations>();
    wiring.m_owner = player;
    wiring.m_shape = oldMuzzle->AddComponent<engine::BoxCollider>();
    // The scope has no counterpart in the replacement, while the muzzle has one.
    wiring.m_sights.m_parts = {SceneObject::Create("Scope", oldMuzzle->Parent()), oldMuzzle};

    SceneObject* replacement = MakeModel();
    SceneObject* muzzle = replacement->FindChild("Barrel/Muzzle");
    // A different shape from the old box. The field asks only for a Collider, so the sphere may
    // take its place.
    const engine::Collider* otherShape = muzzle->AddComponent<engine::SphereCollider>();
    WeaponModelReplacer& replacer = *weapon->AddComponent<WeaponModelReplacer>();
    SetField(replacer, "m_replacement", Ref<SceneObject>(replacement));
    replacer.Replace();

    // Finding a single component also shows that the old muzzle is no longer part of the weapon.
    EXPECT_THAT(weapon->GetComponentsInChildren<WeaponAnimations>(), ElementsAre(wiring.m_animations.get()));
    EXPECT_EQ(weapon->FindChild("Barrel/Muzzle"), muzzle);
    EXPECT_EQ(muzzle->Tag(), "MuzzleFlashLocater");
    EXPECT_EQ(muzzle->Layer(), 17);
    // The player is not part of the model, so this reference must be left as it was.
    EXPECT_EQ(wiring.m_owner.get(), player);
    EXPECT_EQ(wiring.m_shape.get(), otherShape) << "whatever the field can hold will do";
    // A reference without a counterpart is emptied, and the loss is reported once, with the path
    // of the part.
    EXPECT_FALSE(wiring.m_sights.m_parts[0]);
    EXPECT_EQ(wiring.m_sights.m_parts[1].get(), muzzle);
    EXPECT_THAT(m_errors, ElementsAre(HasSubstr("child object at \"Barrel/Scope\"")));
}

} // namespace
