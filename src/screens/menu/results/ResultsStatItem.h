#pragma once

#include "engine/objects/Component.h"

#include <string>

namespace engine
{
class TextLabel;
}

/// A row of a table: one statistic, in this run and in all.
class ResultsStatItem : public engine::Component
{
    ENGINE_TYPE(ResultsStatItem, engine::Component)

protected:
    void OnCreate() override;

private:
    std::string m_statProfileKey;
    engine::Ref<engine::TextLabel> m_nameText;
    engine::Ref<engine::TextLabel> m_currentRunText;
    engine::Ref<engine::TextLabel> m_allTimeText;
};
