/*
 * Answers platform calls from plain public fields and writes down what is done with alerts and web
 * pages. The constructor installs a System as the current platform. That System, and the alerts
 * and pages it makes, hold references back to the phone, so they see its fields as they are at the
 * time of the call and append to its lists. A test sets the facts between calls and reads the
 * lists afterwards.
 */
#pragma once

#include "base/Errors.h"
#include "core/device/Parameters.h"
#include "core/platform/Platform.h"
#include "engine/routines/Routine.h"

#include <map>
#include <string>
#include <vector>

namespace Brenzo::Core
{

/// Stands in for the system, and has Parameters ask it, as long as it lives.
class FakePhone
{
public:
    // The System keeps a reference to this very object, so the phone has to stay in place and
    // outlive what it made.
    FakePhone() { platform::Platform::SetCurrent(std::make_unique<System>(*this)); }
    ~FakePhone()
    {
        // Drops what Parameters learnt from this phone, so that the next test does not start with
        // its answers.
        Parameters::Forget();
        platform::Platform::SetCurrent(nullptr);
    }

    bool m_isBroken = false;
    platform::DeviceFacts m_facts;
    std::map<std::string, platform::InstalledApp> m_apps;
    std::vector<std::string> m_receivers; // of alerts and pages, in order of making
    std::vector<std::string> m_calls;     // to them

private:
    struct Alert : platform::IAlertViewPlatform
    {
        explicit Alert(FakePhone& phone) : m_phone(phone) {}
        void Show(const std::string& title, const std::string&, const std::vector<std::string>& buttons,
                  bool displayAlways) override
        {
            // Two buttons under the title "Rate" give "alert Rate 2 always", or "alert Rate 2"
            // without the flag. The message and the button texts are not kept.
            m_phone.m_calls.push_back("alert " + title + " " + std::to_string(buttons.size()) +
                                      (displayAlways ? " always" : ""));
            m_isVisible = true;
        }
        bool IsVisible() const override { return m_isVisible; }
        void Hide() override { m_isVisible = false; }

        FakePhone& m_phone;
        bool m_isVisible = false;
    };

    struct Page : platform::IWebViewPlatform
    {
        explicit Page(FakePhone& phone) : m_phone(phone) {}
        void Load(const std::string& address) override { m_phone.m_calls.push_back("load " + address); }
        void Show() override { m_phone.m_calls.push_back("show"); }
        void Hide() override { m_phone.m_calls.push_back("hide"); }

        FakePhone& m_phone;
    };

    struct System : platform::Platform
    {
        explicit System(FakePhone& phone) : m_phone(phone) {}
        platform::DeviceFacts ReadDeviceFacts() override
        {
            // Checked on each read, so a test can mend the phone and have the next read succeed.
            if (m_phone.m_isBroken)
                throw base::InvalidOperationError("The phone does not answer.");
            return m_phone.m_facts;
        }
        std::optional<platform::InstalledApp> FindApp(const std::string& package) override
        {
            const auto found = m_phone.m_apps.find(package);
            // The explicit optional gives both branches a common type. The app is returned as a
            // copy, and an unknown package gives an empty optional.
            return found != m_phone.m_apps.end() ? std::optional(found->second) : std::nullopt;
        }
        bool IsConnected() override { return true; }
        void SetNetworkReceiver(const std::string&) override {}
        std::string AssetPackFolder(const std::string&) override { return {}; }
        std::shared_ptr<engine::Operation> DownloadAssetPack(const std::string&) override { return nullptr; }
        std::unique_ptr<platform::IAlertViewPlatform> MakeAlertView(const std::string& receiver) override
        {
            m_phone.m_receivers.push_back(receiver);
            return std::make_unique<Alert>(m_phone);
        }
        std::unique_ptr<platform::IWebViewPlatform> MakeWebView(const std::string& receiver) override
        {
            m_phone.m_receivers.push_back(receiver);
            return std::make_unique<Page>(m_phone);
        }

        FakePhone& m_phone;
    };
};

} // namespace Brenzo::Core
