#pragma once

#include "base/Errors.h"
#include "core/device/Parameters.h"
#include "platform/Platform.h"

#include <utility>

namespace Brenzo::Core
{

/// Stands in for the system, and has Parameters ask it, as long as it lives.
class FakePhone
{
public:
    FakePhone() { platform::Platform::SetCurrent(std::make_unique<System>(*this)); }
    ~FakePhone()
    {
        Parameters::Forget();
        platform::Platform::SetCurrent(nullptr);
    }

    bool m_isBroken = false;
    platform::DeviceFacts m_facts;

private:
    struct System : platform::Platform
    {
        explicit System(FakePhone& phone) : m_phone(phone) {}
        platform::DeviceFacts ReadDeviceFacts() override
        {
            if (m_phone.m_isBroken)
                throw base::InvalidOperationError("The phone does not answer.");
            return m_phone.m_facts;
        }
        bool IsConnected() override { return true; }
        void SetNetworkReceiver(const std::string&) override {}

        FakePhone& m_phone;
    };
};

} // namespace Brenzo::Core
