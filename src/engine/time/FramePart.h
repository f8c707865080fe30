#pragma once

#include <chrono>
#include <cstdint>
#include <string_view>

namespace engine
{

/// A part of each frame whose length is measured, known to developers' tools by its name. On the main thread.
///
///     FramePart g_updates("BehaviourUpdate");
///     g_updates.Measure([] { ObjectLife::RunUpdates(); });
class FramePart
{
public:
    /// One that lasts as long as the program.
    explicit FramePart(std::string_view name);
    FramePart(const FramePart&) = delete;
    FramePart& operator=(const FramePart&) = delete;

    /// None when nothing of that name is measured.
    static const FramePart* Find(std::string_view name);
    /// Nanoseconds that it took in the last frame, all its stretches together.
    int64_t LastFrame() const { return m_last; }

    /// Does the work, and counts its time.
    template <typename Work>
    void Measure(Work&& work)
    {
        const Stretch stretch(*this);
        work();
    }

private:
    friend class Engine;
    static void BeginFrame();

    struct Stretch
    {
        explicit Stretch(FramePart& part) : part(part) {}
        ~Stretch() { part.m_current += std::chrono::nanoseconds(std::chrono::steady_clock::now() - start).count(); }

        FramePart& part;
        std::chrono::steady_clock::time_point start = std::chrono::steady_clock::now();
    };

    std::string_view m_name;
    int64_t m_current = 0; // in this frame so far
    int64_t m_last = 0;
};

} // namespace engine
