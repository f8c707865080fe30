#pragma once

#include "engine/maths/Colour.h"
#include "engine/maths/Geometry.h"
#include "engine/maths/Matrix.h"
#include "engine/picture/RenderTexture.h"
#include "engine/picture/ShaderValues.h"

#include <functional>
#include <string>
#include <vector>

namespace engine
{

class CommandContext;
class Material;
class Mesh;
class Renderer;

/// Drawing that the game puts together itself, to be carried out at once or with each picture of a camera. It begins in
/// the camera's target. Temporary targets are known by the names that shaders have for them.
class CommandBuffer
{
public:
    enum class Clear
    {
        Colour,
        Depth,
        Both,
    };

    /// Whose depth hides what lies behind.
    enum class DepthOf
    {
        Itself,
        Camera,
    };

    static constexpr Rect Whole{0.0f, 0.0f, 1.0f, 1.0f};

    void SetTarget(std::string temporary, DepthOf depth = DepthOf::Itself);
    /// Where the camera draws that carries this buffer out; the screen when there is none.
    void SetCameraTarget();
    void ClearTarget(Clear what, const Colour& colour);

    void TakeTemporary(std::string name, const RenderTexture::Settings& settings,
                       Texture::Filter filter = Texture::Filter::Linear);
    void ReleaseTemporary(std::string name);

    void SetGlobal(ShaderValueId id, float value);
    void SetGlobal(ShaderValueId id, const Vector4& value);
    void SetGlobal(ShaderValueId id, const Colour& value);
    void SetGlobal(ShaderValueId id, const Texture* value);
    void SetGlobalTemporary(ShaderValueId id, std::string temporary);

    /// One part of what a renderer shows, with another material.
    void Draw(Renderer& renderer, const Material& material, size_t part = 0, int pass = 0);
    void Draw(const Mesh& mesh, const Matrix4& placement, const Material& material, size_t part = 0, int pass = 0);

    /// Draws one picture over the whole of another, or only over `part` of it, a share. The material sees it as
    /// "_MainTex"; without one it is copied.
    void Blit(const Texture& from, RenderTexture& to, const Material* material = nullptr, int pass = 0);
    void Blit(std::string fromTemporary, std::string toTemporary, const Material* material = nullptr, int pass = 0,
              const Rect& part = Whole);
    void Blit(std::string fromTemporary, RenderTexture& to, const Material* material = nullptr, int pass = 0);
    void BlitOverCamera(const Texture& from, const Material* material, int pass);
    void BlitOverCamera(std::string fromTemporary, const Material* material, int pass, const Rect& part = Whole);

    void Reset() { m_commands.clear(); }
    size_t Count() const { return m_commands.size(); }
    void Execute(CommandContext& context) const;

private:
    using Command = std::function<void(CommandContext&)>;
    template <typename T>
    void AddGlobal(ShaderValueId id, const T& value);

    std::vector<Command> m_commands;
};

} // namespace engine
