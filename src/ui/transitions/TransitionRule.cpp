/*
 * Picks an animator trigger for a change of scene by building its name and asking the animator
 * whether it has it. OwnTrigger only looks for the exact pair and leaves it to the caller to Set
 * it; SetGeneralTrigger is the fallback for popups. The animator is held by reference and the
 * owner's name as a view, so both must outlive the rule.
 */
#include "ui/transitions/TransitionRule.h"

#include "engine/animation/Animator.h"
#include "engine/log/Log.h"
#include "ui/ScreenNames.h"

namespace
{

std::string SceneOrLoading(std::string_view scene)
{
    return std::string(scene.empty() ? Constants::LoadingSceneName : scene);
}

std::string TriggerBetween(std::string_view previousScreen, std::string_view newScreen)
{
    return SceneOrLoading(previousScreen) + "To" + std::string(newScreen);
}

} // namespace

std::optional<std::string> TransitionRule::OwnTrigger(std::string_view previousScreen, std::string_view newScreen) const
{
    const std::string trigger = TriggerBetween(previousScreen, newScreen);
    return m_animator.HasParameter(trigger) ? std::optional(trigger) : std::nullopt;
}

void TransitionRule::SetGeneralTrigger(std::string_view previousScreen, std::string_view newScreen,
                                       bool newScreenIsPopup, bool closingPopup, int newPopupStackDepth) const
{
    // Closing is tested first and wins if both flags are set. The depth is the one after the
    // change: 0 when the last popup has gone, 1 when the first has come.
    if (closingPopup)
        SetForPopup(SceneOrLoading(previousScreen), "Closed", newPopupStackDepth == 0, "last");
    else if (newScreenIsPopup)
        SetForPopup(std::string(newScreen), "Launched", newPopupStackDepth == 1, "first");
    else
        Note("trigger not found: " + TriggerBetween(previousScreen, newScreen));
}

void TransitionRule::SetForPopup(const std::string& popup, const std::string& happening, bool isOnlyPopup,
                                 const std::string& whichPopup) const
{
    // A popup "Shop" launched at depth 2 gets "ShopLaunched" if the animator has it. Otherwise
    // nothing is set, because "PopupLaunched" is kept for depth 1.
    if (m_animator.HasParameter(popup + happening))
        Set(popup + happening);
    else if (isOnlyPopup)
        m_animator.SetTrigger("Popup" + happening);
    else
        Note("no Popup" + happening + " trigger set because this wasn't the " + whichPopup + " popup");
}

void TransitionRule::Set(const std::string& trigger) const
{
    m_animator.SetTrigger(trigger);
    Note("set trigger: " + trigger);
}

void TransitionRule::Note(const std::string& line) const
{
    if (m_debug)
        engine::Log::Plain(std::string(m_owner) + ' ' + line);
}
