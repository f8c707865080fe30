#pragma once

#include "base/Enum.h"
#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "profile/IncrementContext.h"
#include "profile/PlayerProfile.h"

#include <cstdint>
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
    /// For premium currency only, with what was asked for, even where less was left to spend.
    engine::Event<CurrencyType, int, IncrementContext, const std::vector<std::string>&> OnCurrencyIncremented;

    /// "12,345"; from a hundred million on, or from a million with the shorthand, "123m", "1.23m".
    static std::string GetCurrencyString(int amount, bool showMillionShorthand);

    static void AddProfileDefaults(PlayerProfile::Values& defaults);
    static std::string_view GetProfileKey(CurrencyType type);
    static std::string_view GetMaxProfileKey(CurrencyType type);

protected:
    void OnCreate() override;

private:
    void OnDefaultsInitialised(PlayerProfile::Values& defaults);

    engine::Ref<PlayerProfile> m_playerProfile;
};
