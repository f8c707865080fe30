#pragma once

#include "base/Enum.h"
#include "content/companions/CompanionDefinition.h"
#include "content/weapons/WeaponDefinition.h"
#include "engine/controls/Graphic.h"
#include "engine/controls/Images.h"
#include "engine/objects/Component.h"
#include "screens/armory/stats/InformationComposite.h"
#include "screens/armory/stats/WeaponStats.h"
#include "ui/widgets/ContentImagePair.h"

#include <vector>

// The labels that a WeaponInformationComposite or a CompanionInformationComposite fills.

/// Of which level a number is shown.
enum class StatDisplayType : int32_t
{
    Current,
    First,
    Max,
};
ENUM_NAMES(StatDisplayType, Current, First, Max)

/// Its name.
class WeaponNameComponent : public engine::Component, public IInformationView<WeaponDefinition>
{
    ENGINE_TYPE(WeaponNameComponent, engine::Component)

public:
    void Show(const WeaponDefinition& weapon) override;

private:
    engine::Ref<engine::Graphic> m_nameText;
};

/// What it can do beside shooting. Hidden for one that can do nothing else.
class WeaponAbilityComponent : public engine::Component, public IInformationView<WeaponDefinition>
{
    ENGINE_TYPE(WeaponAbilityComponent, engine::Component)

public:
    void Show(const WeaponDefinition& weapon) override;

private:
    engine::Ref<engine::Graphic> m_abilityText;
    engine::Ref<engine::SpriteImage> m_abilityIcon;
};

/// What its parts are for: building it, or the next level.
class WeaponPartAmountComponent : public engine::Component, public IInformationView<WeaponDefinition>
{
    ENGINE_TYPE(WeaponPartAmountComponent, engine::Component)

public:
    void Show(const WeaponDefinition& weapon) override;

private:
    engine::Ref<engine::Graphic> m_partAmountText;
};

/// The price of its missing parts.
class WeaponPartsCostComponent : public engine::Component, public IInformationView<WeaponDefinition>
{
    ENGINE_TYPE(WeaponPartsCostComponent, engine::Component)

public:
    void Show(const WeaponDefinition& weapon) override;

private:
    engine::Ref<engine::Graphic> m_costText;
    std::vector<engine::Ref<engine::SceneObject>> m_extraObjectsToToggle; // shown while they are for sale
};

/// How it is won.
class WeaponPartSourceComponent : public engine::Component, public IInformationView<WeaponDefinition>
{
    ENGINE_TYPE(WeaponPartSourceComponent, engine::Component)

public:
    void Show(const WeaponDefinition& weapon) override;

private:
    engine::Ref<engine::Graphic> m_partInfoText;
};

/// One of its numbers.
class WeaponStatComposite : public engine::Component, public IInformationView<WeaponDefinition>
{
    ENGINE_TYPE(WeaponStatComposite, engine::Component)

public:
    void Show(const WeaponDefinition& weapon) override;

private:
    StatsValueType m_valueType = StatsValueType::Damage;
    StatDisplayType m_displayType = StatDisplayType::Current;
    engine::Ref<engine::Graphic> m_statsText;
};

/// Where it comes from, in words.
class WeaponTypeComposite : public engine::Component, public IInformationView<WeaponDefinition>
{
    ENGINE_TYPE(WeaponTypeComposite, engine::Component)

public:
    void Show(const WeaponDefinition& weapon) override;

private:
    engine::Ref<engine::Graphic> m_weaponType;
};

/// Where it comes from, as a picture; it hides when it has none for that.
class WeaponTypeImageComponent : public engine::Component, public IInformationView<WeaponDefinition>
{
    ENGINE_TYPE(WeaponTypeImageComponent, engine::Component)

public:
    void Show(const WeaponDefinition& weapon) override;

private:
    std::vector<ContentImagePair> m_weaponTypeImages;
};

/// How it is won; only shown while it is locked.
class CompanionLockDetailsComponent : public engine::Component, public IInformationView<CompanionDefinition>
{
    ENGINE_TYPE(CompanionLockDetailsComponent, engine::Component)

public:
    void Show(const CompanionDefinition& companion) override;

private:
    engine::Ref<engine::Graphic> m_partAmountText;
};

/// What its treats are for: adopting it, or the next level.
class CompanionPartAmountComponent : public engine::Component, public IInformationView<CompanionDefinition>
{
    ENGINE_TYPE(CompanionPartAmountComponent, engine::Component)

public:
    void Show(const CompanionDefinition& companion) override;

private:
    engine::Ref<engine::Graphic> m_partAmountText;
};

/// The price of its missing treats.
class CompanionPartsCostComponent : public engine::Component, public IInformationView<CompanionDefinition>
{
    ENGINE_TYPE(CompanionPartsCostComponent, engine::Component)

public:
    void Show(const CompanionDefinition& companion) override;

private:
    engine::Ref<engine::Graphic> m_costText;
    std::vector<engine::Ref<engine::SceneObject>> m_extraObjectsToToggle; // shown while they are for sale
};

/// One of its numbers; it hides when there is none.
class CompanionStatComposite : public engine::Component, public IInformationView<CompanionDefinition>
{
    ENGINE_TYPE(CompanionStatComposite, engine::Component)

public:
    void Show(const CompanionDefinition& companion) override;

private:
    CompanionStats::ValueType m_valueType = CompanionStats::ValueType::AttackSpeed;
    StatDisplayType m_displayType = StatDisplayType::Current;
    engine::Ref<engine::Graphic> m_title; // optional
    engine::Ref<engine::Graphic> m_statsText;
};

/// Where it comes from.
class CompanionTypeComponent : public engine::Component, public IInformationView<CompanionDefinition>
{
    ENGINE_TYPE(CompanionTypeComponent, engine::Component)

public:
    void Show(const CompanionDefinition& companion) override;

private:
    engine::Ref<engine::Graphic> m_companionUnlockText;
};

/// Which zombies it likes best.
class CompanionZombiePrefComposite : public engine::Component, public IInformationView<CompanionDefinition>
{
    ENGINE_TYPE(CompanionZombiePrefComposite, engine::Component)

public:
    void Show(const CompanionDefinition& companion) override;

private:
    engine::Ref<engine::Graphic> m_preferenceText;
};
