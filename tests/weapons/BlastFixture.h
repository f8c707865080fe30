#pragma once

#include "engine/data/ObjectJson.h"
#include "engine/physics/SphereCollider.h"
#include "player/attacking/PlayerAttack.h"
#include "support/Fields.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/ammo/Ammo.h"
#include "weapons/explosions/Explosion.h"
#include "zombies/ZombieFixture.h"

#include <gmock/gmock.h>

#include <memory>
#include <string>
#include <vector>

/// An empty level, and the means to put together what flies and explodes there.
class BlastTest : public ZombieTest
{
protected:
    using SceneObject = engine::SceneObject;

    BlastTest()
    {
        Damage().OnZombiesExploded.Add(&Damage(), [this](const auto& targets, auto, WeaponBehaviour*) {
            m_reports.push_back(static_cast<int>(targets.size()));
        });
    }
    ~BlastTest() override { EXPECT_THAT(m_errors, testing::IsEmpty()); }

    /// Switched off, so that it is put together in peace and serves as a template.
    static SceneObject& NewObject(const Vector3& position = {})
    {
        SceneObject* object = SceneObject::Create("Thing");
        object->SetActive(false);
        object->Transform().SetPosition(position);
        return *object;
    }
    template <typename T>
    static T& Add(SceneObject& object, const std::string& fields = "")
    {
        T& component = *object.AddComponent<T>();
        engine::OverwriteFromJson("{" + fields + "}", component);
        return component;
    }
    /// On an object of its own below a root, and waiting for whoever sets it off.
    template <typename T = Explosion>
    static T& NewExplosion(const Vector3& position, float radius, const std::string& fields = "")
    {
        SceneObject* object = SceneObject::Create("Explosion", &NewObject(position));
        object->Transform().SetLocalPosition({});
        auto& sphere = Add<engine::SphereCollider>(*object);
        sphere.SetEnabled(false);
        sphere.SetSphere({}, radius);
        T& explosion = Add<T>(*object, fields);
        explosion.SetRecycled(true);
        object->Parent()->SetActive(true);
        return explosion;
    }

    /// With so many levels, all made of these records.
    WeaponBehaviour& MakeWeapon(const std::string& recipe, int levels = 1)
    {
        std::string list;
        for (int level = 0; level < levels; ++level)
            list += std::string(level ? "," : "") + "{\"m_componentLoader\": {" + recipe + "}}";
        m_definition = std::make_unique<WeaponDefinition>();
        m_definition->SetName("Launcher");
        engine::OverwriteFromJson("{\"m_weaponIndex\": 500, \"m_weaponLevels\": [" + list + "]}", *m_definition);
        SceneObject* model = SceneObject::Create("Model");
        model->Transform().SetPosition({0.0f, 1.5f, 1.0f});
        m_weapon = std::make_unique<WeaponBehaviour>(*m_definition, *model, model->AddComponent<Ammo>(),
                                                     WeaponBehaviour::NoSlot);
        return *m_weapon;
    }

    std::vector<int> m_reports; // how many each explosion, or group of them, killed
    std::unique_ptr<WeaponDefinition> m_definition;
    std::unique_ptr<WeaponBehaviour> m_weapon;
};
