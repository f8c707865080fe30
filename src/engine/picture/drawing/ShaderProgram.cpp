/*
 * Builds a GL program from two stage texts, lists its loose uniforms once, and later fills them
 * from several sources of values in order of precedence. The constructor links first, then may
 * swap the program for a leaner copy, and looks up uniforms last, because locations and sampler
 * units belong to the final program object. Apply writes to whichever program is current, so Use
 * has to come before it.
 */
#include "engine/picture/drawing/ShaderProgram.h"

#include "base/Errors.h"
#include "engine/picture/Texture.h"
#include "engine/picture/drawing/PictureModule.h"

#include <array>
#include <cstddef>

namespace engine
{

namespace
{

GLuint Compile(GLenum stage, const std::string& text)
{
    const GLuint shader = glCreateShader(stage);
    const char* source = text.c_str();
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    GLint done = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &done);
    if (done)
        return shader;
    // Filled with zeros, so the text ends properly even when the driver writes nothing; a longer
    // log is cut to 2047 characters.
    std::array<char, 2048> message{};
    glGetShaderInfoLog(shader, message.size(), nullptr, message.data());
    glDeleteShader(shader);
    throw base::Error(std::string(stage == GL_VERTEX_SHADER ? "vertex stage: " : "fragment stage: ") + message.data());
}

/// What a software driver needed to link a program stays with it, and takes half a megabyte. One that is made from the
/// finished binary goes without.
void DropLeftoversOfLinking(GlProgram& program)
{
    const PictureModule* module = PictureModule::Current();
    GLint size = 0;
    glGetProgramiv(program.Name(), GL_PROGRAM_BINARY_LENGTH, &size);
    if (!module || !module->DrawsInSoftware() || size == 0)
        return;
    std::vector<std::byte> binary(static_cast<size_t>(size));
    GLenum format = 0;
    glGetProgramBinary(program.Name(), size, nullptr, &format, binary.data());
    GlProgram lean;
    lean.Create();
    glProgramBinary(lean.Name(), format, binary.data(), size);
    GLint done = 0;
    glGetProgramiv(lean.Name(), GL_LINK_STATUS, &done);
    // A driver may refuse the binary; then the linked program simply stays. The swap has to come
    // before FindUniforms, since a new program starts with its uniforms unset.
    if (done)
        program = std::move(lean);
}

} // namespace

ShaderProgram::ShaderProgram(const std::string& vertex, const std::string& fragment)
{
    const GLuint vertexShader = Compile(GL_VERTEX_SHADER, vertex);
    GLuint fragmentShader = 0;
    // The vertex shader is a bare GL name that no object owns yet, so a failing fragment stage has
    // to delete it before the error travels on.
    try
    {
        fragmentShader = Compile(GL_FRAGMENT_SHADER, fragment);
    }
    catch (...)
    {
        glDeleteShader(vertexShader);
        throw;
    }
    m_program.Create();
    const GLuint program = m_program.Name();
    glAttachShader(program, vertexShader);
    glAttachShader(program, fragmentShader);
    glLinkProgram(program);
    for (const GLuint shader : {vertexShader, fragmentShader})
    {
        glDetachShader(program, shader); // or the driver keeps its text and what it made of it
        glDeleteShader(shader);
    }
    GLint done = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &done);
    if (!done)
    {
        std::array<char, 2048> message{};
        glGetProgramInfoLog(program, message.size(), nullptr, message.data());
        throw base::Error(std::string("the stages do not fit: ") + message.data());
    }
    DropLeftoversOfLinking(m_program);
    FindUniforms();
}

void ShaderProgram::FindUniforms()
{
    const GLuint program = m_program.Name();
    // glUniform1i below writes to the current program. It stays current afterwards.
    glUseProgram(program);
    for (const auto& [name, binding] : {std::pair("Frame", FrameBinding), std::pair("Bones", BonesBinding)})
    {
        const GLuint block = glGetUniformBlockIndex(program, name);
        // A program that does not use the block has no index for it, which is no error.
        if (block != GL_INVALID_INDEX)
            glUniformBlockBinding(program, block, binding);
    }

    GLint count = 0;
    glGetProgramiv(program, GL_ACTIVE_UNIFORMS, &count);
    // Unit 0 is kept for the shadow map, so other textures count from 1. That also lets
    // `textureUnit` 0 mean "not a texture" in Apply.
    GLint nextUnit = ShadowMapUnit + 1;
    for (GLuint i = 0; i < static_cast<GLuint>(count); ++i)
    {
        std::array<char, 128> name{};
        GLint size = 0;
        GLenum type = 0;
        glGetActiveUniform(program, i, name.size(), nullptr, &size, &type, name.data());
        const GLint location = glGetUniformLocation(program, name.data());
        if (location < 0)
            continue; // lives in a block
        // Bound to its fixed unit once and left out of `m_uniforms`, so Apply does not touch it.
        if (type == GL_SAMPLER_2D_SHADOW)
        {
            glUniform1i(location, ShadowMapUnit);
            continue;
        }
        const bool texture = type == GL_SAMPLER_2D || type == GL_SAMPLER_CUBE;
        m_uniforms.push_back({ShaderValueId(name.data()), location, type, texture ? nextUnit : 0});
        if (texture)
            glUniform1i(location, nextUnit++);
    }
}

void ShaderProgram::Apply(std::span<const ShaderValues* const> sources) const
{
    for (const Uniform& uniform : m_uniforms)
    {
        // The first source that has the value ends the search, and null sources are skipped. If
        // that value has the wrong type, the uniform gets the fallback and later sources are not
        // asked.
        const ShaderValues::Value* value = nullptr;
        for (size_t i = 0; i < sources.size() && !value; ++i)
            value = sources[i] ? sources[i]->Find(uniform.id) : nullptr;
        Apply(uniform, value);
    }
}

void ShaderProgram::Apply(const Uniform& uniform, const ShaderValues::Value* value)
{
    if (uniform.textureUnit > 0)
    {
        const auto* reference = value ? std::get_if<Ref<const Texture>>(value) : nullptr;
        const Texture* given = reference ? reference->get() : nullptr;
        const Texture& texture = given ? *given : Texture::White();
        // Preparing may bind it too, so its own unit comes first.
        glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(uniform.textureUnit));
        if (uniform.type == GL_SAMPLER_CUBE)
            glBindTexture(GL_TEXTURE_CUBE_MAP, texture.PrepareCube());
        else
            glBindTexture(GL_TEXTURE_2D, texture.Prepare());
        return;
    }
    if (uniform.type == GL_FLOAT_MAT4)
    {
        const Matrix4* matrix = value ? std::get_if<Matrix4>(value) : nullptr;
        glUniformMatrix4fv(uniform.location, 1, GL_FALSE, (matrix ? *matrix : Matrix4()).m);
        return;
    }
    // A single number fills all four parts, so 0.5 given to a vec3 becomes (0.5, 0.5, 0.5). A
    // vector given to a float leaves only its x.
    Vector4 vector;
    if (const float* number = value ? std::get_if<float>(value) : nullptr)
        vector = {*number, *number, *number, *number};
    else if (const Vector4* given = value ? std::get_if<Vector4>(value) : nullptr)
        vector = *given;
    switch (uniform.type)
    {
    case GL_FLOAT:
        glUniform1f(uniform.location, vector.x);
        break;
    case GL_FLOAT_VEC2:
        glUniform2f(uniform.location, vector.x, vector.y);
        break;
    case GL_FLOAT_VEC3:
        glUniform3f(uniform.location, vector.x, vector.y, vector.z);
        break;
    case GL_FLOAT_VEC4:
        glUniform4f(uniform.location, vector.x, vector.y, vector.z, vector.w);
        break;
    case GL_INT:
    case GL_BOOL:
        // Whole numbers and switches travel as floats and lose their fraction here: 2.9 becomes 2.
        glUniform1i(uniform.location, static_cast<GLint>(vector.x));
        break;
    default:
        break;
    }
}

} // namespace engine
