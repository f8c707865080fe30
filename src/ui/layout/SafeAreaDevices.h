#pragma once

#include "engine/controls/Layout.h"
#include "engine/objects/Component.h"
#include "ui/OnScreen.h"

/// Gives a picture other proportions on devices whose glass has notches.
class AspectRatioOverride : public engine::Component
{
    ENGINE_TYPE(AspectRatioOverride, engine::Component)

protected:
    void OnStart() override
    {
        if (auto* fitter = GetComponent<engine::AspectFitter>(); fitter && Utils::HasSafeArea())
            fitter->SetAspect(m_overrideRatio);
    }

private:
    float m_overrideRatio = 2.0f; // width by height
};

/// Leaves something out on devices whose glass has notches.
class DisableOniPhoneX : public engine::Component
{
    ENGINE_TYPE_PLAIN(DisableOniPhoneX, engine::Component)

protected:
    void OnStart() override
    {
        if (Utils::HasSafeArea())
            GetObject()->SetActive(false);
    }
};
