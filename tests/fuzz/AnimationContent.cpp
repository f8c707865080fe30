#include "base/Errors.h"
#include "engine/Engine.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/data/Json.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/types/ReadContext.h"

using namespace engine;

namespace
{

/// Faults are fine; every reference leads to the same clip.
class Context : public ReadContext
{
public:
    explicit Context(AnimationClip& clip) : m_clip(clip) {}
    void Fault(const DataNode&, std::string_view) override {}
    Object* FindReference(const DataNode&, const ReferenceTarget&) override { return &m_clip; }

private:
    AnimationClip& m_clip;
};

} // namespace

/// Clips and controllers come out of downloaded bundles: what can be read of them plays without harm.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    static Engine& engine = *new Engine(EngineSettings{}); // it must not outlive what it stands on
    Log::SetEcho(false);
    try
    {
        const DataNode content = ParseJson({reinterpret_cast<const char*>(data), size}, "fuzz");
        AnimationClip clip;
        Context context(clip);
        clip.ReadContent(content, context);
        AnimatorController controller;
        controller.ReadContent(content, context);

        SceneObject* object = SceneObject::Create("Object");
        SceneObject::Create("arm", object);
        auto* player = object->AddComponent<ClipPlayer>();
        player->AddClip(&clip, "clip");
        player->Play("clip");
        auto* animator = object->AddComponent<Animator>();
        animator->SetController(&controller);
        for (int i = 0; i < 8; ++i)
        {
            for (const AnimatorController::Parameter& parameter : controller.Parameters())
                animator->DriveParameter(parameter.hash, static_cast<float>(i % 3));
            engine.Step(0.3f);
        }
        DestroyNow(object);
        engine.Step(0);
    }
    catch (const base::FormatError&)
    {}
    return 0;
}
