#pragma once

#include "base/Enum.h"
#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "profile/PlayerProfile.h"
#include "profile/money/IncrementContext.h"

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

enum class CurrencyType : int32_t
{
    Soft,    // coins
    Premium, // gold
    ModPoints,
};
ENUM_NAMES(CurrencyType, Soft, Premium, ModPoints)

/// The player's money, and the most that was ever held of each kind. The profile keeps it.
///
///     if (currency.Get(CurrencyType::Premium) >= price)
///         currency.Increment(CurrencyType::Premium, -price, IncrementContext::StoryRetry, true);
class CurrencyHandler : public engine::Component
{
    ENGINE_TYPE_PLAIN(CurrencyHandler, engine::Component)

public:
    int Get(CurrencyType type) const;
    int GetMax(CurrencyType type) const;
    /// Leaves the most that was ever held, and is not announced.
    void Set(CurrencyType type, int value, bool flushProfile);
    void SetMax(CurrencyType type, int value);

    /// Whoever sells asks first: spending more than there is leaves 0. What the context parameters mean depends on the
    /// context; analytics reports them.
    void Increment(CurrencyType type, int increment, IncrementContext context, bool flushProfile,
                   const std::vector<std::string>& contextParameters = {});
    /// Then calls back, with the parameter if it takes one.
    void IncrementAndFinalise(const std::function<void()>& finalise, CurrencyType type, int increment,
                              IncrementContext context, bool flushProfile);
    void IncrementAndFinalise(const std::function<void(int)>& finalise, int finaliseParameter, CurrencyType type,
                              int increment, IncrementContext context, bool flushProfile);
    /// For premium currency only, with what was asked for, even where less was left to spend.
    engine::Event<CurrencyType, int, IncrementContext, const std::vector<std::string>&> OnCurrencyIncremented;

    // A purchase for which there are too few coins waits here, while a popup offers to buy them with gold.

    struct InsufficientSoftCurrencyData
    {
        std::function<void()> finalise;
        std::function<void(int)> finaliseWithParameter;
        int finaliseParameter = 0;
        CurrencyType type = CurrencyType::Soft;
        int increment = 0;
        IncrementContext context = IncrementContext::Debug;
        bool flushProfile = false;
    };
    InsufficientSoftCurrencyData m_insufficientSoftCurrencyData;
    /// All but what is to be called back.
    void StashSoftCurrencyCommonData(CurrencyType type, int increment, IncrementContext context, bool flushProfile);
    /// The player has the coins now.
    void IncrementAndFinalise();
    void IncrementAndFinaliseWithParameter();
    /// The player has not bought any.
    void OnUnsuccessfulConversion() { ResetInsufficientSoftCurrencyData(); }
    void ResetInsufficientSoftCurrencyData() { m_insufficientSoftCurrencyData = {}; }

    /// "12,345"; from a hundred million on, or from a million with the shorthand, "123m", "1.23m".
    static std::string GetCurrencyString(int amount, bool showMillionShorthand);

    static void AddProfileDefaults(PlayerProfile::Values& defaults);
    /// The same of each kind, in values that are not the player's yet.
    static void AddAllCurrency(PlayerProfile::Values& values, int amount);
    static std::string_view GetProfileKey(CurrencyType type);
    static std::string_view GetMaxProfileKey(CurrencyType type);

protected:
    void OnCreate() override;

private:
    void OnDefaultsInitialised(PlayerProfile::Values& defaults);

    engine::Ref<PlayerProfile> m_playerProfile;
};
