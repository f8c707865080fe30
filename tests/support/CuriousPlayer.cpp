/*
 * Presses something other than the taught control, once per lesson, and notes it in a memory that
 * belongs to the caller and outlives the player. Play does so on a page already known for lessons,
 * Press when a taught control is about to be pressed. Both go through TrySomethingElse, and
 * NewPlayer acts whenever that returns false.
 */
#include "support/CuriousPlayer.h"

#include "engine/controls/Aim.h"
#include "game/GameContext.h"
#include "support/SteppedGame.h"

using engine::SceneObject;

namespace
{

/// Cards of one list share their path.
std::string NameOf(const SceneObject& control)
{
    return control.Path() + '[' + std::to_string(control.SiblingIndex()) + ']';
}

} // namespace

void CuriousPlayer::Play()
{
    if (!IsTooFast() || !TrySomethingElse(m_page, nullptr))
        NewPlayer::Play();
}

bool CuriousPlayer::IsTooFast()
{
    if (const std::string page = SteppedGame::TopScreen(); page != m_page)
    {
        m_page = page;
        m_framesOpen = 0;
    }
    // The count rises on every call, so it matches once per opening: with a haste of 3, on the
    // fourth call.
    return m_framesOpen++ == m_haste && m_memory.pages.contains(m_page) && !engine::Aim::ControlsInReach().empty();
}

void CuriousPlayer::Press(SceneObject& control)
{
    const bool isLesson = !SteppedGame::World() && IsTaught(control);
    if (isLesson)
        m_memory.pages.insert(m_page);
    if (!isLesson || !TrySomethingElse(m_page + '/' + control.Name(), &control))
        NewPlayer::Press(control);
}

bool CuriousPlayer::TrySomethingElse(const std::string& lesson, const SceneObject* asked)
{
    if (!m_lessons.insert(lesson).second)
        return false;
    const auto isNew = [&](const std::string& deed) {
        const bool isFirst = m_memory.tried[lesson].insert(deed).second;
        if (isFirst)
            m_deeds.push_back(lesson + ": " + deed);
        return isFirst;
    };
    for (SceneObject* control : engine::Aim::ControlsInReach())
        if (control != asked && isNew(NameOf(*control)))
        {
            // NewPlayer's version, since our own would take the substitute for a lesson again.
            NewPlayer::Press(*control);
            return true;
        }
    if (isNew("back"))
        GoBack();
    else if (isNew("beside everything"))
        m_game.ClickBesideEverything();
    else
        return false;
    return true;
}
