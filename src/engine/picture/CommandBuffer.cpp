/*
 * Records drawing steps as closures and plays them back in the same order against a
 * CommandContext, which supplies the painter, the camera's target and the named temporary targets.
 * Names are looked up and asset references resolved only during Execute(), so a temporary has to
 * be taken by an earlier step than those that use it. Steps share the bound target: a draw or
 * clear lands in whatever was bound last. The context borrows temporaries from the painter's pool
 * and gives back at its end those that were not released.
 */
#include "engine/picture/CommandBuffer.h"

#include "base/Errors.h"
#include "engine/picture/Material.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/Picture.h"
#include "engine/picture/Renderer.h"
#include "engine/picture/drawing/CommandContext.h"
#include "engine/picture/drawing/FramePainter.h"

#include <cmath>

namespace engine
{

namespace
{

/// While it lives, only a share of the target is drawn on.
class Scissors
{
public:
    Scissors(const RenderTexture& target, const Rect& part)
    {
        const auto width = static_cast<float>(target.Width());
        const auto height = static_cast<float>(target.Height());
        glEnable(GL_SCISSOR_TEST);
        // The corner is rounded down and the size up, so that a part that begins between two
        // pixels is not cut short: the right half of a target 101 wide starts at 50 and is 51
        // wide.
        glScissor(static_cast<int>(part.x * width), static_cast<int>(part.y * height),
                  static_cast<int>(std::ceil(part.width * width)), static_cast<int>(std::ceil(part.height * height)));
    }
    // Switches the test off instead of restoring what was there, so two of these must not overlap.
    // Left on, it would also crop later draws and clears.
    ~Scissors() { glDisable(GL_SCISSOR_TEST); }
    Scissors(const Scissors&) = delete;
    Scissors& operator=(const Scissors&) = delete;
};

} // namespace

CommandContext::~CommandContext()
{
    // Covers temporaries that a buffer never released, also when a step throws halfway.
    for (const auto& [name, target] : m_temporaries)
        m_painter.Targets().Return(*target);
}

RenderTexture& CommandContext::Take(const std::string& name, const RenderTexture::Settings& settings)
{
    // A name that is taken again first gives back its old target; otherwise the entry would be
    // overwritten and that target never returned to the pool.
    Return(name);
    RenderTexture& target = m_painter.Targets().Take(settings);
    m_temporaries[name] = &target;
    return target;
}

void CommandContext::Return(const std::string& name)
{
    const auto found = m_temporaries.find(name);
    // A name that is not held is ignored, which lets Take() call this for every name.
    if (found == m_temporaries.end())
        return;
    m_painter.Targets().Return(*found->second);
    m_temporaries.erase(found);
}

RenderTexture& CommandContext::Temporary(const std::string& name) const
{
    const auto found = m_temporaries.find(name);
    // Throws because the callers use the target at once. The exception leaves Execute(), so the
    // steps after it are not carried out.
    if (found == m_temporaries.end())
        throw base::KeyNotFoundError("No temporary target is called \"" + name + "\"");
    return *found->second;
}

void CommandBuffer::SetTarget(std::string temporary, DepthOf depth)
{
    // The closure owns the name, as the caller's string may be gone by the time it runs.
    m_commands.push_back([name = std::move(temporary), depth](CommandContext& context) {
        const RenderTexture& target = context.Temporary(name);
        if (depth == DepthOf::Itself)
        {
            target.BindForDrawing();
            return;
        }
        // Comes before the binding, so that the depth lent to the temporary is up to date with
        // what the camera has drawn.
        context.CameraTarget().ResolveDepth();
        target.BindForDrawing(context.CameraTarget());
    });
}

void CommandBuffer::SetCameraTarget()
{
    m_commands.push_back([](CommandContext& context) { context.CameraTarget().BindForDrawing(); });
}

void CommandBuffer::ClearTarget(Clear what, const Colour& colour)
{
    m_commands.push_back([what, colour](CommandContext& context) {
        // Each test rules out the one choice that spares that half: Both passes the two, Colour
        // only the first, Depth only the second.
        context.Painter().ClearBound(what != Clear::Depth, what != Clear::Colour, colour);
    });
}

void CommandBuffer::TakeTemporary(std::string name, const RenderTexture::Settings& settings, Texture::Filter filter)
{
    m_commands.push_back([name = std::move(name), settings, filter](CommandContext& context) {
        // The filter is set with every take, because the target comes from a shared pool.
        context.Take(name, settings).SetFilter(filter);
    });
}

void CommandBuffer::ReleaseTemporary(std::string name)
{
    m_commands.push_back([name = std::move(name)](CommandContext& context) { context.Return(name); });
}

// For values that are copied into the closure. Textures do not come through here, as they need a
// reference that can notice their end.
template <typename T>
void CommandBuffer::AddGlobal(ShaderValueId id, const T& value)
{
    // Takes effect at this point of the playback: draws recorded earlier do not see the value,
    // later ones do. Nothing here puts the old value back afterwards.
    m_commands.push_back([id, value](CommandContext& context) { context.Painter().Globals().Set(id, value); });
}

void CommandBuffer::SetGlobal(ShaderValueId id, float value)
{
    AddGlobal(id, value);
}

void CommandBuffer::SetGlobal(ShaderValueId id, const Vector4& value)
{
    AddGlobal(id, value);
}

void CommandBuffer::SetGlobal(ShaderValueId id, const Colour& value)
{
    AddGlobal(id, value);
}

void CommandBuffer::SetGlobal(ShaderValueId id, const Texture* value)
{
    // Keeps a reference instead of the bare pointer, since the texture may be unloaded between
    // recording and playback.
    m_commands.push_back([id, reference = Ref<const Texture>(value)](CommandContext& context) {
        context.Painter().Globals().Set(id, reference.get());
    });
}

void CommandBuffer::SetGlobalTemporary(ShaderValueId id, std::string temporary)
{
    m_commands.push_back([id, name = std::move(temporary)](CommandContext& context) {
        // Points the value at the target that holds the name now. If the name is taken anew, this
        // has to be recorded again after it.
        context.Painter().Globals().Set(id, &context.Temporary(name));
    });
}

void CommandBuffer::Draw(Renderer& renderer, const Material& material, size_t part, int pass)
{
    m_commands.push_back([shown = Ref<Renderer>(&renderer), painted = Ref<const Material>(&material), part,
                          pass](CommandContext& context) {
        // Asks for the item at playback, so the renderer is drawn as it is then, not as it was
        // when recorded. The step is skipped if the renderer or material is gone or there is
        // nothing to show.
        Renderer* target = shown.get();
        const RenderItem* item = target ? target->CurrentItem() : nullptr;
        if (item && painted)
            context.Painter().DrawPart(*item, part, *painted, pass);
    });
}

void CommandBuffer::Draw(const Mesh& mesh, const Matrix4& placement, const Material& material, size_t part, int pass)
{
    m_commands.push_back([shown = Ref<const Mesh>(&mesh), placement, painted = Ref<const Material>(&material), part,
                          pass](CommandContext& context) {
        // The placement was copied at recording, so a mesh that moves has to be recorded again. A
        // mesh or material that is gone skips the step.
        RenderItem item;
        item.mesh = shown.get();
        item.localToWorld = placement;
        if (item.mesh && painted)
            context.Painter().DrawPart(item, part, *painted, pass);
    });
}

void CommandBuffer::Blit(const Texture& from, RenderTexture& to, const Material* material, int pass)
{
    m_commands.push_back([source = Ref<const Texture>(&from), target = Ref<RenderTexture>(&to),
                          painted = Ref<const Material>(material), pass](CommandContext& context) {
        // The target stays bound after the copy, so a later draw without a target of its own lands
        // here too.
        target->BindForDrawing();
        context.Painter().DrawPicture(*source, painted.get(), pass);
    });
}

void CommandBuffer::Blit(std::string fromTemporary, std::string toTemporary, const Material* material, int pass,
                         const Rect& part)
{
    m_commands.push_back([from = std::move(fromTemporary), to = std::move(toTemporary),
                          painted = Ref<const Material>(material), pass, part](CommandContext& context) {
        const RenderTexture& target = context.Temporary(to);
        target.BindForDrawing();
        // Limits where pixels land and does not shrink the picture: with a part of {0.5, 0, 0.5,
        // 1} only the right half changes, and it gets the right half of the source. It ends with
        // the closure, even if the next line throws.
        const Scissors scissors(target, part);
        context.Painter().DrawPicture(context.Temporary(from), painted.get(), pass);
    });
}

void CommandBuffer::Blit(std::string fromTemporary, RenderTexture& to, const Material* material, int pass)
{
    m_commands.push_back([from = std::move(fromTemporary), target = Ref<RenderTexture>(&to),
                          painted = Ref<const Material>(material), pass](CommandContext& context) {
        target->BindForDrawing();
        context.Painter().DrawPicture(context.Temporary(from), painted.get(), pass);
    });
}

void CommandBuffer::BlitOverCamera(const Texture& from, const Material* material, int pass)
{
    // Recorded as a step of its own, so this call raises Count() by two. The camera's target stays
    // bound for what follows.
    SetCameraTarget();
    m_commands.push_back([source = Ref<const Texture>(&from), painted = Ref<const Material>(material), pass](
                             CommandContext& context) { context.Painter().DrawPicture(*source, painted.get(), pass); });
}

void CommandBuffer::BlitOverCamera(std::string fromTemporary, const Material* material, int pass, const Rect& part)
{
    SetCameraTarget();
    m_commands.push_back([from = std::move(fromTemporary), painted = Ref<const Material>(material), pass,
                          part](CommandContext& context) {
        // The part is a share of the camera's target, whose size is known only at playback.
        const Scissors scissors(context.CameraTarget(), part);
        context.Painter().DrawPicture(context.Temporary(from), painted.get(), pass);
    });
}

void CommandBuffer::Execute(CommandContext& context) const
{
    // Leaves the commands as they are, so the same buffer can be carried out again with each
    // picture.
    for (const Command& command : m_commands)
        command(context);
}

} // namespace engine
