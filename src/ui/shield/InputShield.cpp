/*
 * Passes calls from anywhere in the game on to the shield screen that the UIManager holds. The
 * screen is looked up at each call and not kept, so a change of interface needs no care here.
 */
#include "ui/shield/InputShield.h"

#include "engine/log/Log.h"
#include "game/GameContext.h"
#include "ui/UIManager.h"
#include "ui/shield/InputShieldScreen.h"

namespace
{

engine::Ref<InputShieldScreen> Shield()
{
    const auto game = GameContext::Instance();
    // Null while there is no game or no interface yet, for instance during start.
    return game && game->UIManager ? game->UIManager->m_inputShield : nullptr;
}

} // namespace

void Utils::EnableInputShield(bool enable, bool lockShield)
{
    if (const auto shield = Shield())
        shield->EnableInputShield(enable, lockShield);
}

void Utils::SetInputShieldLock(bool locked)
{
    if (const auto shield = Shield())
        shield->SetLockOnInputShield(locked);
}

bool Utils::IsInputShieldEnabled()
{
    return Shield()->IsInputShieldEnabled();
}

bool Utils::IsInputShieldLocked()
{
    return Shield()->IsInputShieldLocked();
}

void Utils::EnableNUFUI(const std::string& animatorFlag, bool enable)
{
    // A missing shield is logged here, while the two setters above pass over it in silence.
    if (const auto shield = Shield())
        shield->EnableNUFUI(animatorFlag, enable);
    else
        engine::Log::Error("Tried to access input shield but it was null.");
}
