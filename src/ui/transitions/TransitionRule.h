#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine
{
class Animator;
}

/// Which trigger a camera's animator gets when one scene follows another. Without a previous scene that is "Loading".
class TransitionRule
{
public:
    /// With `debug`, what it does is logged under the owner's name.
    TransitionRule(engine::Animator& animator, std::string_view owner, bool debug)
        : m_animator(animator), m_owner(owner), m_debug(debug)
    {}

    /// "HubToStageSelect", if the animator has a way of its own between these two.
    std::optional<std::string> OwnTrigger(std::string_view previousScreen, std::string_view newScreen) const;
    /// "…Launched" or "…Closed" for that popup; else "PopupLaunched" for the first and "PopupClosed" for the last.
    void SetGeneralTrigger(std::string_view previousScreen, std::string_view newScreen, bool newScreenIsPopup,
                           bool closingPopup, int newPopupStackDepth) const;
    void Set(const std::string& trigger) const;

private:
    void SetForPopup(const std::string& popup, const std::string& happening, bool isOnlyPopup,
                     const std::string& whichPopup) const;
    void Note(const std::string& line) const;

    engine::Animator& m_animator;
    std::string_view m_owner;
    bool m_debug;
};
