#include "ui/popups/Popups.h"

#include "engine/log/Log.h"
#include "game/GameContext.h"
#include "ui/UIManager.h"
#include "ui/popups/PopupGeneralMessage.h"

namespace
{

void Trigger(std::string_view name)
{
    GameContext::Instance()->UIManager->Trigger(name);
}

engine::Ref<InputShieldScreen> Shield()
{
    const auto game = GameContext::Instance();
    return game && game->UIManager ? game->UIManager->m_inputShield : nullptr;
}

} // namespace

void Utils::LaunchGeneralMessagePopup(const std::string& message, bool alreadyTranslated, const std::string& buttonText,
                                      std::initializer_list<base::FormatArgument> parameters)
{
    PopupGeneralMessage::SetMessage(message, alreadyTranslated, buttonText, {parameters.begin(), parameters.end()});
    Trigger("LaunchPopupGeneralMessage");
}

void Utils::LaunchPopupMessageWithOptions(const std::string& message,
                                          std::vector<PopupMessageWithOptions::PopupButton> buttons)
{
    PopupMessageWithOptions::SetContents(message, std::move(buttons));
    Trigger("LaunchPopupMessageWithOptions");
}

void Utils::LaunchOfflineGoToFacebookPopup()
{
    PopupGeneralMessage::SetOfflineGoToFacebookMessage();
    Trigger("LaunchPopupGeneralMessage");
}

void Utils::LaunchNotEnoughPremiumCurrencyPopup()
{
    Trigger("LaunchNotEnoughPremiumCurrency");
}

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
    if (const auto shield = Shield())
        shield->EnableNUFUI(animatorFlag, enable);
    else
        engine::Log::Error("Tried to access input shield but it was null.");
}
