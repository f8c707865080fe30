/*
 * Changes the sound mix as the player enters and leaves places that may overlap. The triggers
 * share a static stack of entered places, whose last entry sets the mix, and a default mix for
 * when it is empty. ResetSnapshotActivationStack should run before the player enters a place, as
 * it supplies that default and empties the stack. Cutscenes can hold off an entry, which
 * OnTriggerStay then makes up for.
 */
#include "presentation/places/AudioSnapshotTrigger.h"

#include "engine/physics/Collider.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/StaticGameEventHub.h"
#include "game/world/Tags.h"
#include "presentation/cutscenes/CutsceneManager.h"

#include <algorithm>

namespace
{

constexpr float ResetTime = 0.01f; // seconds

bool IsCutscenePlaying()
{
    const auto cutscenes = GameContext::Instance()->CutsceneManager;
    return cutscenes && cutscenes->IsPlayingCutscene();
}

} // namespace

void AudioSnapshotTrigger::Describe(engine::TypeBuilder<AudioSnapshotTrigger>& type)
{
    type.Field("m_entrySnapshot", &AudioSnapshotTrigger::m_entrySnapshot)
        .Field("m_transitionTime", &AudioSnapshotTrigger::m_transitionTime)
        .Field("m_dontApplyToIntroCutscene", &AudioSnapshotTrigger::m_dontApplyToIntroCutscene)
        .Field("m_dontApplyToOutroCutscene", &AudioSnapshotTrigger::m_dontApplyToOutroCutscene);
}

void AudioSnapshotTrigger::ResetSnapshotActivationStack(const engine::SoundSnapshot& defaultSnapshot)
{
    s_defaultSnapshot = defaultSnapshot;
    s_defaultSnapshot.MoveTo(ResetTime);
    // The stack is static and outlives the triggers, so places entered earlier would otherwise
    // still count.
    s_activationStack.clear();
}

void AudioSnapshotTrigger::OnStart()
{
    s_introCutsceneStarted = false;
    StaticGameEventHub::OnIntroCutsceneStarted.Add(this, &AudioSnapshotTrigger::OnIntroCutsceneStarted);
    StaticGameEventHub::OnOutroCutsceneStarted.Add(this, &AudioSnapshotTrigger::OnOutroCutsceneStarted);
}

/// Its mix must not stay behind when it goes with its piece of road.
void AudioSnapshotTrigger::OnDestroy()
{
    // Removes each entry of this place, where an exit removes just one. The mix is left alone if
    // the place was not active.
    if (std::erase(s_activationStack, this) > 0)
        MoveToRemaining();
}

bool AudioSnapshotTrigger::IsActive() const
{
    return std::ranges::find(s_activationStack, this, &engine::Ref<AudioSnapshotTrigger>::get) !=
           s_activationStack.end();
}

bool AudioSnapshotTrigger::IsRefused() const
{
    const auto cutscenes = GameContext::Instance()->CutsceneManager;
    // The intro counts as due from the start, so the mix is held back in the time before it begins
    // as well.
    const bool introIsDue = cutscenes && cutscenes->LevelHasIntroCutscene() && !s_introCutsceneStarted;
    // Both flags refuse during any cutscene, as IsCutscenePlaying does not tell which one it is;
    // only the first also refuses before the intro.
    return (m_dontApplyToIntroCutscene && (introIsDue || IsCutscenePlaying())) ||
           (m_dontApplyToOutroCutscene && IsCutscenePlaying());
}

void AudioSnapshotTrigger::OnTriggerEnter(engine::Collider& other)
{
    if (other.GetObject()->HasTag(Constants::TagPlayerPhysics) && !IsRefused())
        Enter();
}

/// Refused during a cutscene, it takes effect once that is over.
void AudioSnapshotTrigger::OnTriggerStay(engine::Collider& other)
{
    // Without the IsActive test each further call would push another entry, and a single exit
    // could not undo them.
    if (other.GetObject()->HasTag(Constants::TagPlayerPhysics) && !IsActive() && !IsRefused())
        Enter();
}

void AudioSnapshotTrigger::OnTriggerExit(engine::Collider& other)
{
    if (!other.GetObject()->HasTag(Constants::TagPlayerPhysics))
        return;
    // The place need not be the last one. If the player entered a barn and then a shed, leaving
    // the barn keeps the shed on the stack, and its mix stays in force.
    if (const auto first = std::ranges::find(s_activationStack, this, &engine::Ref<AudioSnapshotTrigger>::get);
        first != s_activationStack.end())
        s_activationStack.erase(first);
    MoveToRemaining();
}

void AudioSnapshotTrigger::Enter()
{
    s_activationStack.emplace_back(this);
    m_entrySnapshot.MoveTo(m_transitionTime);
}

void AudioSnapshotTrigger::MoveToRemaining() const
{
    // The change takes the transition time of the place that is left, not of the one that takes
    // over. A place without a mix of its own does not call for the default when the stack is
    // empty.
    if (!s_activationStack.empty())
        s_activationStack.back()->m_entrySnapshot.MoveTo(m_transitionTime);
    else if (m_entrySnapshot.Given())
        s_defaultSnapshot.MoveTo(m_transitionTime);
}

void AudioSnapshotTrigger::OnOutroCutsceneStarted()
{
    if (!m_dontApplyToOutroCutscene || !IsActive())
        return;
    // IsActive has made sure that there is an entry to find; erasing at the end of the vector
    // would be undefined.
    s_activationStack.erase(std::ranges::find(s_activationStack, this, &engine::Ref<AudioSnapshotTrigger>::get));
    s_defaultSnapshot.MoveTo(m_transitionTime);
}
