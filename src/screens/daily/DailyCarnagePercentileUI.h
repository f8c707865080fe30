#pragma once

#include "base/Decimal.h"
#include "engine/objects/Component.h"

class LocaliseText;
class SmartText;

/// How good the player is among those on today's board. It shows nothing for those who are not.
class DailyCarnagePercentileUI : public engine::Component
{
    ENGINE_TYPE(DailyCarnagePercentileUI, engine::Component)

public:
    /// In the place of a share, for the best of all.
    static inline const base::Decimal RankOneDecimalValue = -1;

    /// Reads the board anew first.
    void SetPercentileUI();
    /// 0 asks today's competition.
    void Init(base::Decimal percent) const;

protected:
    void OnEnable() override;

private:
    engine::Routine Refresh();

    engine::Ref<LocaliseText> m_percentileText;
    engine::Ref<SmartText> m_percentileDisplayText; // is switched on and off
};
