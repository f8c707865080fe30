/*
 * Keeps the balances of the currencies, and the highest balance reached through increments, as
 * values in the player profile. OnCreate publishes the handler in the game context and subscribes
 * to the profile's defaults event; that event supplies the profile pointer which reads and writes
 * then use, so it has to come first. Changes go through Set or Increment, which refresh the UI
 * frame. A purchase can also be stashed and carried out later by the IncrementAndFinalise overload
 * without arguments or by IncrementAndFinaliseWithParameter.
 */
#include "profile/money/CurrencyHandler.h"

#include "core/text/StringUtils.h"
#include "engine/objects/Objects.h"
#include "game/GameContext.h"
#include "profile/ProfileKeys.h"
#include "ui/UIManager.h"

#include <algorithm>
#include <utility>

namespace
{

constexpr int PremiumOfNewPlayers = 100;

constexpr int Million = 1'000'000;

void RefreshFrame()
{
    // Does nothing while there is no game or no UI manager, so balances can change before the UI
    // exists.
    if (const auto game = GameContext::Instance(); game && game->UIManager)
        game->UIManager->RefreshFrame();
}

} // namespace

void CurrencyHandler::OnCreate()
{
    engine::SurviveSceneLoads(GetObject());
    if (const auto game = GameContext::Instance())
        game->CurrencyHandler = this;
    PlayerProfile::OnDefaultsInitialised.Add(this, &CurrencyHandler::OnDefaultsInitialised);
}

void CurrencyHandler::OnDefaultsInitialised(PlayerProfile::Values& defaults)
{
    // Get, Set and Increment use this pointer without checking it, so they must not run before
    // this event has found a profile.
    if (const auto game = GameContext::Instance())
        m_playerProfile = game->PlayerProfile;
    AddProfileDefaults(defaults);
}

void CurrencyHandler::AddProfileDefaults(PlayerProfile::Values& defaults)
{
    for (const CurrencyType type : {CurrencyType::Soft, CurrencyType::Premium, CurrencyType::ModPoints})
    {
        // The maximum starts equal to the balance, so new players have 100 for both with premium
        // currency and 0 with the others.
        const int amount = type == CurrencyType::Premium ? PremiumOfNewPlayers : 0;
        defaults.Set(std::string(GetProfileKey(type)), amount);
        defaults.Set(std::string(GetMaxProfileKey(type)), amount);
    }
}

void CurrencyHandler::AddAllCurrency(PlayerProfile::Values& values, int amount)
{
    for (const CurrencyType type : {CurrencyType::Soft, CurrencyType::Premium, CurrencyType::ModPoints})
        values.Set(std::string(GetProfileKey(type)), amount);
}

std::string_view CurrencyHandler::GetProfileKey(CurrencyType type)
{
    switch (type)
    {
    case CurrencyType::Premium:
        return ProfileKeys::PremiumCurrency;
    case CurrencyType::ModPoints:
        return ProfileKeys::ModPoints;
    default:
        return ProfileKeys::SoftCurrency;
    }
}

std::string_view CurrencyHandler::GetMaxProfileKey(CurrencyType type)
{
    switch (type)
    {
    case CurrencyType::Premium:
        return ProfileKeys::PremiumCurrencyMax;
    case CurrencyType::ModPoints:
        return ProfileKeys::ModPointsMax;
    default:
        return ProfileKeys::SoftCurrencyMax;
    }
}

int CurrencyHandler::Get(CurrencyType type) const
{
    return m_playerProfile->GetValue(GetProfileKey(type));
}

int CurrencyHandler::GetMax(CurrencyType type) const
{
    return m_playerProfile->GetValue(GetMaxProfileKey(type));
}

void CurrencyHandler::Set(CurrencyType type, int value, bool flushProfile)
{
    // Unlike Increment, this neither raises the maximum nor announces a premium change.
    m_playerProfile->SetValue(GetProfileKey(type), value);
    if (flushProfile)
        m_playerProfile->Flush();
    RefreshFrame();
}

void CurrencyHandler::SetMax(CurrencyType type, int value)
{
    m_playerProfile->SetValue(GetMaxProfileKey(type), value);
}

void CurrencyHandler::Increment(CurrencyType type, int increment, IncrementContext context, bool flushProfile,
                                const std::vector<std::string>& contextParameters)
{
    // Zero skips the flush, the refresh and the event as well, yet IncrementAndFinalise still runs
    // its callback afterwards.
    if (increment == 0)
        return;
    // The profile is told NotRelevant; the real context goes only to the event below.
    m_playerProfile->IncrementValue(GetProfileKey(type), increment, IncrementContext::NotRelevant);
    // The maximum only follows upwards. From 100 and 100, adding 50 makes both 150; spending 30
    // then leaves a balance of 120 and a maximum of 150.
    if (const int amount = Get(type); amount > GetMax(type))
        SetMax(type, amount);
    if (flushProfile)
        m_playerProfile->Flush();
    RefreshFrame();
    if (type == CurrencyType::Premium)
        OnCurrencyIncremented.Raise(type, increment, context, contextParameters);
}

void CurrencyHandler::IncrementAndFinalise(const std::function<void()>& finalise, CurrencyType type, int increment,
                                           IncrementContext context, bool flushProfile)
{
    Increment(type, increment, context, flushProfile);
    if (finalise)
        finalise();
}

void CurrencyHandler::IncrementAndFinalise(const std::function<void(int)>& finalise, int finaliseParameter,
                                           CurrencyType type, int increment, IncrementContext context,
                                           bool flushProfile)
{
    Increment(type, increment, context, flushProfile);
    if (finalise)
        finalise(finaliseParameter);
}

void CurrencyHandler::StashSoftCurrencyCommonData(CurrencyType type, int increment, IncrementContext context,
                                                  bool flushProfile)
{
    // The callback and its parameter are not touched here, so they have to be stashed separately.
    m_insufficientSoftCurrencyData.type = type;
    m_insufficientSoftCurrencyData.increment = increment;
    m_insufficientSoftCurrencyData.context = context;
    m_insufficientSoftCurrencyData.flushProfile = flushProfile;
}

void CurrencyHandler::IncrementAndFinalise()
{
    // The stash is emptied before anything runs, so a callback may stash another purchase without
    // losing it.
    const auto purchase = std::exchange(m_insufficientSoftCurrencyData, {});
    IncrementAndFinalise(purchase.finalise, purchase.type, purchase.increment, purchase.context, purchase.flushProfile);
}

void CurrencyHandler::IncrementAndFinaliseWithParameter()
{
    const auto purchase = std::exchange(m_insufficientSoftCurrencyData, {});
    IncrementAndFinalise(purchase.finaliseWithParameter, purchase.finaliseParameter, purchase.type, purchase.increment,
                         purchase.context, purchase.flushProfile);
}

std::string CurrencyHandler::GetCurrencyString(int amount, bool showMillionShorthand)
{
    if (amount < 1000)
        return std::to_string(amount);
    // Applies even without the shorthand. The division drops the rest, so 250,999,999 shows 250
    // million, and the figure stops at 999.
    if (amount >= 100 * Million)
        return StringUtils::Format("{0:N0}m", std::min(amount / Million, 999));
    if (amount < Million || !showMillionShorthand)
        return StringUtils::Format("{0:N0}", amount);
    const float millions = static_cast<float>(amount) / Million;
    // Below ten million up to two decimals are shown, above that one: 2,500,000 gives "2.5m" and
    // 12,340,000 gives "12.3m".
    return StringUtils::Format(amount < 10 * Million ? "{0:#.##}m" : "{0:#.#}m", millions);
}
