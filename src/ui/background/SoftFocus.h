#pragma once

#include "engine/objects/Component.h"

/// Copies a picture without what is small in it: on the way it is halved so many times, and then doubled as often.
void CopySoftly(engine::RenderTexture& from, float halvings, engine::RenderTexture& to);

/// On a camera: all that was drawn before it is out of focus, as far as a clip says.
class SoftFocus : public engine::Component
{
    ENGINE_TYPE(SoftFocus, engine::Component)

protected:
    void OnRenderImage(engine::RenderTexture& source, engine::RenderTexture& destination) override;

private:
    float m_softness = 0.0f; // halvings
};
