/*
 * Plays intros, outros and popup reactions by setting one animator trigger. Each call lists
 * trigger names from the most specific to the most general, and SetFirst sets the first that the
 * animator knows. The result is false when there is no animator or it knows none of the names.
 */
#include "ui/transitions/Transitions.h"

#include "engine/animation/Animator.h"
#include "engine/controls/Canvas.h"

#include <algorithm>
#include <vector>

namespace
{

using Triggers = std::vector<std::string>;

/// The opposite is taken back: what is left and comes back within one frame would answer to both, in any order, and
/// might stay unseen.
bool SetFirst(const engine::Component& component, const Triggers& triggers, const Triggers& opposite = {})
{
    engine::Animator* animator = component.GetComponent<engine::Animator>();
    if (!animator)
        return false;
    const auto known =
        std::ranges::find_if(triggers, [&](const std::string& trigger) { return animator->HasParameter(trigger); });
    // Leaves before the resets, so without a known trigger the opposite ones stay as they were.
    if (known == triggers.end())
        return false;
    animator->SetTrigger(*known);
    for (const std::string& trigger : opposite)
        animator->ResetTrigger(trigger);
    return true;
}

Triggers OutroTo(const std::string& scene)
{
    // The order matters: the general "Outro" serves only when no trigger names the scene.
    return {"OutroTo" + scene, "Outro"};
}

/// What lies under a popup hears that it was "Launched" or "Closed".
Triggers PopupWas(const std::string& happening, const std::string& popupScene, const std::string& underScene)
{
    // For "Shop" launched over "Hub" the order is ShopLaunchedOverHub, PopupLaunchedOverHub,
    // ShopLaunched, PopupLaunched. The scene underneath thus weighs more than the popup's own
    // name.
    return {popupScene + happening + "Over" + underScene, "Popup" + happening + "Over" + underScene,
            popupScene + happening, "Popup" + happening};
}

} // namespace

bool Transitions::Intro(const engine::Component& screen, const std::string& previousScene)
{
    // Takes back the outro towards the same scene that the intro now comes from, along with the
    // general one.
    return SetFirst(screen, {"IntroFrom" + previousScene, "Intro"}, OutroTo(previousScene));
}

bool Transitions::Outro(const engine::Component& screen, const std::string& nextScene)
{
    return SetFirst(screen, OutroTo(nextScene));
}

bool Transitions::LaunchedOver(const engine::Component& under, const std::string& popupScene,
                               const std::string& underScene)
{
    return SetFirst(under, PopupWas("Launched", popupScene, underScene), PopupWas("Closed", popupScene, underScene));
}

bool Transitions::ClosedOver(const engine::Component& under, const std::string& popupScene,
                             const std::string& underScene)
{
    return SetFirst(under, PopupWas("Closed", popupScene, underScene), PopupWas("Launched", popupScene, underScene));
}

void Transitions::SetTakesPresses(const engine::Component& screen, bool takes)
{
    // A screen without a canvas is left unchanged.
    if (auto* canvas = screen.GetComponent<engine::Canvas>())
        canvas->SetTakesTouches(takes);
}
