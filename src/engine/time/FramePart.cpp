/*
 * Lists every measured part as it is constructed, finds parts by name, and at each new frame turns
 * the running count into the last frame's.
 */
#include "engine/time/FramePart.h"

#include <algorithm>
#include <vector>

namespace engine
{

namespace
{

std::vector<FramePart*>& Parts()
{
    // Made at first use, so global parts can register in whatever order they are constructed.
    static std::vector<FramePart*> parts;
    return parts;
}

} // namespace

FramePart::FramePart(std::string_view name) : m_name(name)
{
    Parts().push_back(this);
}

const FramePart* FramePart::Find(std::string_view name)
{
    const auto found = std::ranges::find(Parts(), name, &FramePart::m_name);
    return found == Parts().end() ? nullptr : *found;
}

void FramePart::BeginFrame()
{
    for (FramePart* part : Parts())
    {
        part->m_last = part->m_current;
        part->m_current = 0;
    }
}

} // namespace engine
