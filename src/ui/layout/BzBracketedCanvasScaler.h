#pragma once

#include "engine/controls/Canvas.h"

/// Scales the interface by the shape of the screen: usual ones follow the width, those from 2:1 the height. Very wide
/// phones have a scale of their own, for controls that a thumb can hit on a low screen.
class BzBracketedCanvasScaler : public engine::CanvasScaler
{
    ENGINE_TYPE(BzBracketedCanvasScaler, engine::CanvasScaler)

public:
    void Scale() override;

protected:
    void OnEnable() override;
    void OnDisable() override { m_debugFlag = false; }

private:
    static constexpr float m_ultrawideAspectThreshold = 2.058f;
    static constexpr float m_matchHeightAspectThreshold = 2.0f;

    float UltrawideScale(float screenWidth);

    bool m_useSafe = false; // fits the safe area in place of the screen
    float m_ultrawideScaleCoeffecient = 0.91f;
    float m_ultrawideScaleFactor = 1.17f;
    bool m_useUltrawideScaling = true;
    float m_ultraWideReferenceResolutionWidth = 1480.0f; // pixels
    bool m_debugFlag = false;                            // the scale is in the log since this was switched on
};
