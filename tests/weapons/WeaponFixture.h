#pragma once

#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "game/WorldManager.h"
#include "player/attacking/PlayerAttack.h"
#include "player/input/PlayerInput.h"
#include "player/running/PlayerMovement.h"
#include "support/GameFixture.h"
#include "support/ScriptedRandom.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/ammo/Ammo.h"
#include "weapons/ammo/AmmoComponent.h"
#include "zombies/DamageInfo.h"
#include "zombies/ZombieDamage.h"
#include "zombies/ZombieManager.h"

#include <memory>

/// Remembers the hits of the weapon on whose model it lies.
class HitRecorder : public WeaponComponent
{
    ENGINE_TYPE_PLAIN(HitRecorder, WeaponComponent)

public:
    void PostZombieDamaged(engine::SceneObject&, const DamageInfo& info) override { m_hits.push_back(info); }
    void ActionMissed() override { ++m_misses; }

    std::vector<DamageInfo> m_hits;
    int m_misses = 0;
};

/// A weapon in the hands of a player who stands still at the origin, and things to shoot at.
class WeaponTest : public GameTest
{
protected:
    WeaponTest()
    {
        MakeProfile();
        engine::SceneObject* player = engine::SceneObject::Create("Player");
        m_ammo = player->AddComponent<Ammo>();
        m_attack = player->AddComponent<PlayerAttack>();
        m_attack->SetEnabled(false);
        engine::SceneObject* body = engine::SceneObject::Create("Body", player);
        body->AddComponent<PlayerMovement>()->SetEnabled(false);
        m_input = body->AddComponent<PlayerInput>();
        m_input->SetEnabled(false);
        m_attack->SetPlayerInput(m_input);
        AddPart<ZombieManager>("Zombies")->SetEnabled(false);
        AddPart<WorldManager>("World")->SetEnabled(false);
        ZombieDamage* damage = AddPart<ZombieDamage>("Damage");
        damage->StartRoutine(damage->Init(nullptr));
    }
    ~WeaponTest() override { DropWeapon(); }

    /// In a run the player owns their weapons, so what they have begun with one never outlasts it.
    void DropWeapon()
    {
        m_attack->StopAllRoutines();
        m_weapon.reset();
    }

    /// `recipe` lists the records of its only level, `more` other fields of the weapon.
    WeaponBehaviour& MakeWeapon(std::string_view recipe, std::string_view level = R"("m_cooldownLength": 0.5)",
                                std::string_view more = R"("m_firingType": "AUTOMATIC")")
    {
        if (m_model)
            engine::DestroyNow(m_model.get());
        DropWeapon();
        m_definition = std::make_unique<WeaponDefinition>();
        m_definition->SetName("Gun");
        engine::OverwriteFromJson("{\"m_weaponIndex\": 5, " + std::string(more) + ", \"m_weaponLevels\": [{" +
                                      std::string(level) + ", \"m_componentLoader\": {" + std::string(recipe) + "}}]}",
                                  *m_definition);
        m_model = engine::SceneObject::Create("Model");
        m_hits = m_model->AddComponent<HitRecorder>();
        m_weapon = std::make_unique<WeaponBehaviour>(*m_definition, *m_model, m_ammo, WeaponBehaviour::NoSlot);
        return *m_weapon;
    }
    /// One more component for the weapon, as if its model had brought it.
    template <typename Kind>
    Kind& Attach(std::string_view fields = "{}")
    {
        Kind* component = m_model->AddComponent<Kind>();
        engine::OverwriteFromJson(fields, *component);
        component->Init(m_weapon.get(), nullptr);
        m_weapon->WeaponComponents().push_back(component);
        return *component;
    }
    AmmoComponent& Rounds() const { return *m_weapon->GetComponent<AmmoComponent>(); }

    static engine::SceneObject* AddTarget(const engine::Vector3& position)
    {
        engine::SceneObject* target = engine::SceneObject::Create("Target");
        target->Transform().SetPosition(position);
        return target;
    }
    /// What the next shots hit.
    void AimAt(const std::vector<engine::SceneObject*>& targets)
    {
        const WeaponTargets chosen(targets.begin(), targets.end());
        m_weapon->SetTargets(chosen, chosen);
    }
    /// The weapon's own time passes, as while it is in hand.
    void Wait(float seconds, float frame = 0.05f)
    {
        for (float now = 0.0f; now < seconds - frame / 2; now += frame)
        {
            Step(1, frame);
            m_weapon->UpdateTimers();
        }
    }

    Ammo* m_ammo;
    PlayerAttack* m_attack;
    PlayerInput* m_input;
    HitRecorder* m_hits = nullptr;
    engine::Ref<engine::SceneObject> m_model;
    std::unique_ptr<WeaponDefinition> m_definition;
    std::unique_ptr<WeaponBehaviour> m_weapon;
};
