#pragma once

#include "engine/controls/Graphic.h"
#include "engine/picture/Material.h"
#include "engine/picture/Shader.h"

#include <algorithm>
#include <memory>

class SmartText;

/// Lets the letters of the text beside it appear one after the other, and go the same way. It stands still;
/// `SmartTextFadeController` moves it.
class SmartTextFadeFX : public engine::Component, public engine::MeshModifier, public engine::MaterialModifier
{
    ENGINE_TYPE(SmartTextFadeFX, engine::Component)

public:
    void SetShader(engine::Shader* shader);
    /// How far it is: from 0, where nothing shows yet, over FullyVisibleOffset to 1, where all is gone again.
    float FadeOffset() const { return m_fadeOffset; }
    void SetFadeOffset(float offset);
    float FullyVisibleOffset() const;
    /// How many letters are on their way in, and on their way out, at a time.
    float FadeInLength() const { return std::max(m_fadeInLength, ShortestFade); }
    void SetFadeInLength(float letters);
    float FadeOutLength() const { return std::max(m_fadeOutLength, ShortestFade); }
    void SetFadeOutLength(float letters);
    int CharacterCount() const;
    /// After the text has changed.
    void Refresh() { RecalculateFadeRange(); }
    void RecalculateFadeRange();

    void ModifyMesh(engine::ControlMesh& mesh) override;
    const engine::Material* ModifyMaterial(const engine::Material* baseMaterial) override;

protected:
    void OnEnable() override { MarkText(); }
    void OnDisable() override;
    virtual void SetShaderValues(engine::ShaderValues& values) const;
    void RefreshShaderValues() const;

private:
    static constexpr float ShortestFade = 0.001f;

    void MarkText();
    SmartText* Text() const;

    engine::Ref<engine::Shader> m_shaderFX; // none: the text shows as ever
    float m_fadeInLength = 4.0f;
    float m_fadeOutLength = 4.0f;
    float m_fadeOffset = 0.0f;
    engine::Ref<SmartText> m_text;                // none: the one beside it
    std::unique_ptr<engine::Material> m_material; // from the pool, while it draws
};
