#pragma once

#include "engine/picture/ShaderValues.h"
#include "engine/picture/drawing/GlObject.h"

#include <span>
#include <string>
#include <vector>

namespace engine
{

/// One pass of a shader, compiled with one choice of keywords.
class ShaderProgram
{
public:
    /// Throws base::Error with the compiler's words.
    ShaderProgram(const std::string& vertex, const std::string& fragment);

    bool Exists() const { return m_program.Exists(); }
    void Use() const { glUseProgram(m_program.Name()); }

    /// Sets every uniform from the first of the sources that has it; what none has becomes 0, or a white texture.
    void Apply(std::span<const ShaderValues* const> sources) const;

    // Where each program finds what the engine itself provides.
    static constexpr GLuint FrameBinding = 0; // uniform buffers
    static constexpr GLuint BonesBinding = 1;
    static constexpr GLint ShadowMapUnit = 0; // texture units

private:
    struct Uniform
    {
        ShaderValueId id;
        GLint location;
        GLenum type;
        GLint textureUnit; // of samplers
    };
    void FindUniforms();
    static void Apply(const Uniform& uniform, const ShaderValues::Value* value);

    GlProgram m_program;
    std::vector<Uniform> m_uniforms;
};

} // namespace engine
