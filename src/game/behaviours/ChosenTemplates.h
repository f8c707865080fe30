#pragma once

#include "base/Enum.h"
#include "content/conditions/MultipleConditions.h"
#include "engine/objects/Component.h"
#include "profile/GameMode.h"

#include <string>
#include <vector>

// Objects that bring others into the scene, chosen by what is played or by conditions.

/// Brings what belongs to the mode of the run, and to its light.
class ModeSpecificLoader : public engine::Component
{
    ENGINE_TYPE(ModeSpecificLoader, engine::Component)

public:
    enum class FlashLightOption
    {
        Any,
        FlashLightOnly,
        NonFlashLightOnly,
    };
    ENUM_NAMES_IN_CLASS(FlashLightOption, Any, FlashLightOnly, NonFlashLightOnly)

    struct ModePrefab
    {
        ENGINE_RECORD(ModePrefab)

        bool IsAvailable() const;

        std::vector<GameMode> m_modes; // none: all
        FlashLightOption m_flashlight = FlashLightOption::Any;
        engine::Ref<engine::SceneObject> m_prefab;
    };

protected:
    void OnCreate() override;

private:
    std::vector<ModePrefab> m_options;
};

/// Has one copy of a template below it: that of the first rules whose conditions are met.
class PrefabInstantiatorConditional : public engine::Component
{
    ENGINE_TYPE(PrefabInstantiatorConditional, engine::Component)

public:
    struct PrefabDefiniton
    {
        ENGINE_RECORD(PrefabDefiniton)

        const engine::SceneObject* Prefab() const;

        engine::Ref<engine::SceneObject> m_prefab;
        std::string m_path; // in resources, for one that is only loaded when needed
    };
    struct RuleSet
    {
        ENGINE_RECORD(RuleSet)

        MultipleConditions Conditions;
        PrefabInstantiatorConditional::PrefabDefiniton PrefabDefiniton;
    };
    enum class RefreshTrigger
    {
        OnEnable,
        External, // only when code asks
    };
    ENUM_NAMES_IN_CLASS(RefreshTrigger, OnEnable, External)

    const std::vector<RuleSet>& RuleSets() const { return m_ruleSets; }
    const PrefabDefiniton& DefaultPrefab() const { return m_defaultPrefab; }

    /// Without a template for this context, the copy that is there stays.
    void InitialisePrefab(const ConditionContext& context);

protected:
    void OnEnable() override;

private:
    const engine::SceneObject* ChoosePrefab(const ConditionContext& context) const;
    void InitialiseFor(engine::Object* context) { InitialisePrefab(context); }

    std::vector<RuleSet> m_ruleSets;
    PrefabDefiniton m_defaultPrefab;
    bool m_removeTransforms = false; // the copy stands exactly here
    RefreshTrigger m_refreshTrigger = RefreshTrigger::OnEnable;
    engine::Ref<engine::SceneObject> m_instantiatedObject; // a copy of this object has one of its own to replace
};
