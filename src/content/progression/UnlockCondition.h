/*
 * Wraps a progression condition in a data asset that answers through virtual calls whether it is
 * met. The template holds the condition by value and passes the calls on to it; a concrete class
 * such as the chapter one only picks the type.
 */
#pragma once

#include "content/progression/ProgressionKinds.h"
#include "engine/assets/Asset.h"
#include "engine/types/TypeBuilder.h"

#include <string>

/// A single progression condition as an asset of its own.
class UnlockCondition : public engine::DataAsset
{
    ENGINE_TYPE_PLAIN(UnlockCondition, engine::DataAsset)

public:
    // A plain UnlockCondition is never met and ignores its context. The template overrides both of
    // these but not UIString(), which stays empty there.
    virtual bool IsComplete() const { return false; }
    virtual std::string UIString() const { return {}; }
    virtual void SetContext([[maybe_unused]] int value) {}
};

template <typename T>
class UnlockConditionTemplated : public UnlockCondition
{
    ENGINE_TYPE(UnlockConditionTemplated, UnlockCondition)

public:
    bool IsComplete() const override { return m_data.IsComplete(); }
    void SetContext(int value) override { m_data.SetContext(value); }

    T m_data;
};

template <typename T>
void UnlockConditionTemplated<T>::Describe(engine::TypeBuilder<UnlockConditionTemplated>& type)
{
    type.Field("m_data", &UnlockConditionTemplated::m_data);
}

class ChapterCompleteUnlockCondition : public UnlockConditionTemplated<ChapterCompleteCondition>
{
    ENGINE_TYPE_PLAIN(ChapterCompleteUnlockCondition, UnlockConditionTemplated<ChapterCompleteCondition>)
};
