#pragma once

#include "engine/picture/GraphicsContext.h"

#include <GLES3/gl3.h>

#include <utility>

namespace engine
{

/// An OpenGL object that is deleted with its owner. Assets outlive the context when the game ends and when tests make a
/// new one: the object then reads as missing, and nothing is deleted.
template <typename Traits>
class GlObject
{
public:
    GlObject() = default;
    GlObject(GlObject&& other) noexcept { *this = std::move(other); }
    GlObject& operator=(GlObject&& other) noexcept
    {
        std::swap(m_name, other.m_name);
        std::swap(m_context, other.m_context);
        return *this;
    }
    ~GlObject() { Reset(); }

    bool Exists() const { return m_name != 0 && m_context == GraphicsContext::Current(); }
    GLuint Name() const { return m_name; }

    void Create()
    {
        Reset();
        m_name = Traits::Create();
        m_context = GraphicsContext::Current();
    }
    void Reset()
    {
        if (Exists())
            Traits::Delete(m_name);
        m_name = 0;
    }

private:
    GLuint m_name = 0;
    uint32_t m_context = 0;
};

template <auto Generate, auto Remove>
struct GlTraits
{
    static GLuint Create()
    {
        GLuint name = 0;
        (*Generate)(1, &name);
        return name;
    }
    static void Delete(GLuint name) { (*Remove)(1, &name); }
};

struct GlProgramTraits
{
    static GLuint Create() { return glCreateProgram(); }
    static void Delete(GLuint name) { glDeleteProgram(name); }
};

using GlBuffer = GlObject<GlTraits<&glGenBuffers, &glDeleteBuffers>>;
using GlTexture = GlObject<GlTraits<&glGenTextures, &glDeleteTextures>>;
using GlFramebuffer = GlObject<GlTraits<&glGenFramebuffers, &glDeleteFramebuffers>>;
using GlRenderbuffer = GlObject<GlTraits<&glGenRenderbuffers, &glDeleteRenderbuffers>>;
using GlVertexArray = GlObject<GlTraits<&glGenVertexArrays, &glDeleteVertexArrays>>;
using GlProgram = GlObject<GlProgramTraits>;

} // namespace engine
