#pragma once

#include "engine/controls/Graphic.h"
#include "engine/objects/Component.h"

#include <string>

/// A row of a table: one statistic, in this run and in all.
class ResultsStatItem : public engine::Component
{
    ENGINE_TYPE(ResultsStatItem, engine::Component)

protected:
    void OnCreate() override;

private:
    std::string m_statProfileKey;
    engine::Ref<engine::Graphic> m_nameText; // none where a picture says it
    engine::Ref<engine::Graphic> m_currentRunText;
    engine::Ref<engine::Graphic> m_allTimeText;
};
