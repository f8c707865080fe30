#pragma once

#include "online/RemoteKeyValueConfig.h"

/// Lets the backend ask players for their consent.
class RemoteConsentPopupOverride : public RemoteKeyValueConfig
{
    ENGINE_TYPE_PLAIN(RemoteConsentPopupOverride, RemoteKeyValueConfig)

public:
    std::string_view ResourceName() const override { return "ConsentPopupOverride"; }

    std::string IsEnabled() const { return Read("Enabled", "false"); }
    int GetGoldValue() const { return ReadNumber("Gold_Reward", 0); }
    std::string GetIOSVersion() const { return Read("IOS_Version", "99"); }
    int GetStringIndex() const { return ReadNumber("String_Key", 1); }

private:
    std::string Read(std::string_view key, std::string_view defaultValue) const;
    /// The default for what is no number, too.
    int ReadNumber(std::string_view key, int defaultValue) const;
};
