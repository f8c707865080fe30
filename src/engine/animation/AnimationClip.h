#pragma once

#include "engine/animation/ClipData.h"
#include "engine/assets/Asset.h"

namespace engine
{

class DataNode;
class ReadContext;

/// How an object and those below it move, which of their values change on the way, and what is called when. Any number
/// of players share one clip.
class AnimationClip final : public Asset
{
    ENGINE_TYPE_PLAIN(AnimationClip, Asset)

public:
    using Event = ClipData::Event;

    AnimationClip() = default;
    explicit AnimationClip(ClipData data);

    float Length() const { return m_data.length; } // seconds
    bool Loops() const { return m_data.loops; }
    const std::vector<Event>& Events() const { return m_data.events; } // by time
    const ClipData& Data() const { return m_data; }

    /// The form that clips have in packed bundles.
    static DataNode ToContent(const ClipData& clip);
    void ReadContent(const DataNode& data, ReadContext& context);

private:
    ClipData m_data;
};

} // namespace engine
