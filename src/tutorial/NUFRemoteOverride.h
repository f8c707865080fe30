#pragma once

#include "online/RemoteKeyValueConfig.h"
#include "tutorial/NUFStep.h"

#include <vector>

/// Lets the backend take steps out of the tutorial.
class NUFRemoteOverride : public RemoteKeyValueConfig
{
    ENGINE_TYPE(NUFRemoteOverride, RemoteKeyValueConfig)

public:
    std::string_view ResourceName() const override { return "NUFOverride"; }

    /// Asked when the step's turn has come.
    bool IsNufStepDisabled(NUFStep step) const;
    /// Then new players are not led to the daily mode.
    bool IsDailyNUFDisabled() const;

protected:
    void OnDataRecieved() override;

private:
    static constexpr std::string_view NUFDisabled = "NUFDisabled"; // a JSON list of steps' names
    static constexpr std::string_view NUFDisableDailyNUF = "NUFDisableDailyNUF";

    std::optional<std::string> Read(std::string_view key) const;

    std::vector<NUFStep> m_stepsToDisable; // until the backend says otherwise
};
