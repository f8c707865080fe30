#include "ui/transitions/Transitions.h"

#include "engine/animation/Animator.h"
#include "engine/controls/Canvas.h"

#include <initializer_list>

namespace
{

bool SetFirst(const engine::Component& component, std::initializer_list<std::string> triggers)
{
    engine::Animator* animator = component.GetComponent<engine::Animator>();
    if (animator)
        for (const std::string& trigger : triggers)
            if (animator->HasParameter(trigger))
            {
                animator->SetTrigger(trigger);
                return true;
            }
    return false;
}

} // namespace

bool Transitions::Intro(const engine::Component& screen, const std::string& previousScene)
{
    // Left and entered again in one frame, it would follow its intro with the outro, and stay unseen.
    if (engine::Animator* animator = screen.GetComponent<engine::Animator>())
        for (const std::string& outro : {"OutroTo" + previousScene, std::string("Outro")})
            if (animator->HasParameter(outro))
                animator->ResetTrigger(outro);
    return SetFirst(screen, {"IntroFrom" + previousScene, "Intro"});
}

bool Transitions::Outro(const engine::Component& screen, const std::string& nextScene)
{
    return SetFirst(screen, {"OutroTo" + nextScene, "Outro"});
}

bool Transitions::LaunchedOver(const engine::Component& under, const std::string& popupScene,
                               const std::string& underScene)
{
    return SetFirst(under, {popupScene + "LaunchedOver" + underScene, "PopupLaunchedOver" + underScene,
                            popupScene + "Launched", "PopupLaunched"});
}

bool Transitions::ClosedOver(const engine::Component& under, const std::string& popupScene,
                             const std::string& underScene)
{
    return SetFirst(under, {popupScene + "ClosedOver" + underScene, "PopupClosedOver" + underScene,
                            popupScene + "Closed", "PopupClosed"});
}

void Transitions::SetTakesPresses(const engine::Component& screen, bool takes)
{
    if (auto* canvas = screen.GetComponent<engine::Canvas>())
        canvas->SetTakesTouches(takes);
}
