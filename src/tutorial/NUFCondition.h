#pragma once

#include "engine/assets/Asset.h"

#include <string>
#include <vector>

/// When a step of the tutorial may begin.
class NUFCondition : public engine::DataAsset
{
    ENGINE_TYPE_PLAIN(NUFCondition, engine::DataAsset)

public:
    virtual bool IsConditionMet() const = 0;
};

/// One of these objects is the screen or popup on top.
class NUFOnSceneCondition : public NUFCondition
{
    ENGINE_TYPE(NUFOnSceneCondition, NUFCondition)

public:
    bool IsConditionMet() const override;

private:
    std::vector<std::string> m_validScenes;
};

/// So many stages of the story were won.
class NUFStageCompleteCondition : public NUFCondition
{
    ENGINE_TYPE(NUFStageCompleteCondition, NUFCondition)

public:
    bool IsConditionMet() const override;

private:
    int m_stageIndex = 0;
};

/// So many weapons were built.
class NUFWeaponCountCondition : public NUFCondition
{
    ENGINE_TYPE(NUFWeaponCountCondition, NUFCondition)

public:
    bool IsConditionMet() const override;

private:
    int m_weaponCountRequired = 0;
};
