#pragma once

#include "engine/objects/Component.h"

/// On what the tutorial points with. One sound loops as long as any of these is shown.
class NUFPromptAudioLoopComponent : public engine::Component
{
    ENGINE_TYPE_PLAIN(NUFPromptAudioLoopComponent, engine::Component)

public:
    /// Keeps it quiet though it is shown.
    void SetManualDisable(bool disable);

protected:
    void OnEnable() override { SetCounted(!m_manualDisable); }
    void OnDisable() override { SetCounted(false); }

private:
    void SetCounted(bool counted);

    static inline int m_numComponentsActive = 0;
    bool m_componentActive = false; // it is among those
    bool m_manualDisable = false;
};
