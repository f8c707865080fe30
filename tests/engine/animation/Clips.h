/*
 * Builds and owns clips for tests and stands in as the context that content is read with.
 * References are looked up among the shelved clips, and faults are gathered as text until a test
 * takes them.
 */
#pragma once

#include "engine/Probe.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/data/Json.h"
#include "engine/time/Time.h"
#include "engine/types/ReadContext.h"

#include <map>
#include <memory>

namespace engine::test
{

/// Clips under their names, and what content that refers to them gets wrong.
class ClipShelf : public ReadContext
{
public:
    /// A clip that moves one node along x, from one place to another.
    AnimationClip* Add(const std::string& name, float length, bool loops, const std::string& node = "",
                       float fromX = 0.0f, float toX = 0.0f)
    {
        ClipData data;
        data.name = name;
        data.length = length;
        data.loops = loops;
        // With both ends at 0 the clip gets no node at all and moves nothing; it has only a
        // length.
        if (fromX != 0.0f || toX != 0.0f)
            data.nodes.push_back({node, {{0.0f, {fromX, 0, 0}}, {length, {toX, 0, 0}}}, {}, {}});
        return Add(std::move(data));
    }
    AnimationClip* Add(ClipData data)
    {
        // Copied first, as the data is moved away in the next line. Adding a name again destroys
        // the earlier clip, and with it any plain pointer handed out for it.
        const std::string name = data.name;
        return (m_clips[name] = std::make_unique<AnimationClip>(std::move(data))).get();
    }
    void Remove(const std::string& name) { m_clips.erase(name); }

    void Fault(const DataNode& at, std::string_view what) override
    {
        m_faults.push_back(at.Place() + ": " + std::string(what));
    }
    Object* FindReference(const DataNode& reference, const ReferenceTarget& target) override
    {
        const auto found = m_clips.find(reference.Text());
        if (found != m_clips.end())
            return found->second.get();
        // A missing clip is noted with its place and gives null, so reading can go on and gather
        // further faults.
        Fault(reference, "there is no " + target.typeName + " '" + reference.Text() + "'");
        return nullptr;
    }
    // Empties the list as well, so the next check sees new faults alone.
    std::vector<std::string> TakeFaults() { return std::exchange(m_faults, {}); }

    std::unique_ptr<AnimatorController> ReadController(std::string_view json)
    {
        // The controller is returned even if faults were found; the caller has to ask TakeFaults.
        auto controller = std::make_unique<AnimatorController>();
        AnimatorController::StaticType().ReadFields(controller.get(), ParseJson(json, "Test.controller.json"), *this);
        return controller;
    }

private:
    std::map<std::string, std::unique_ptr<AnimationClip>> m_clips;
    std::vector<std::string> m_faults;
};

} // namespace engine::test
