/*
 * Answers questions about the build and the device through a single instance that is made on first
 * use. Making it reads the device's facts, counts a session and listens for pauses, so that each
 * return to the game counts as another session. The count lies in the key-value storage, while the
 * texts of the build come from ProjectConfig.
 */
#include "core/device/Parameters.h"

#include "core/application/Application.h"
#include "core/config/ProjectConfig.h"
#include "core/platform/Platform.h"
#include "core/storage/KeyValueStorage.h"

namespace Brenzo::Core
{

using Storage::KeyValueStorage;

// The facts are read before the session is counted, so a failed read counts none.
Parameters::Parameters() : m_parameters(platform::Platform::Current().ReadDeviceFacts())
{
    CountSession();
    m_pauseSubscription = Application::ApplicationPaused().Add([](bool paused) {
        if (!paused)
            CountSession();
    });
}

std::string Parameters::BuildText(std::string ProjectConfig::* text)
{
    Platform(); // the first question, whatever it is about, begins a session
    const ProjectConfig* config = ProjectConfig::Instance();
    return config ? config->*text : std::string();
}

ParametersPlatform& Parameters::Platform()
{
    // The constructor is private, which make_unique could not reach. If it throws, the pointer
    // stays empty for the next try.
    if (!s_instance)
        s_instance.reset(new Parameters());
    return s_instance->m_parameters;
}

std::string Parameters::AppName()
{
    return BuildText(&ProjectConfig::AppName);
}

std::string Parameters::AppShortName()
{
    return BuildText(&ProjectConfig::AppShortName);
}

std::string Parameters::BuildNumber()
{
    return BuildText(&ProjectConfig::BuildNumber);
}

std::string Parameters::BuildTime()
{
    return BuildText(&ProjectConfig::BuildTime);
}

std::string Parameters::iTunesApplicationId()
{
    return BuildText(&ProjectConfig::iTunesApplicationIdentifier);
}

std::string Parameters::GooglePlayProjectId()
{
    return BuildText(&ProjectConfig::GooglePlayProjectIdentifier);
}

int32_t Parameters::SessionCount()
{
    // Counts the present session first, so with nothing stored yet the answer is 1.
    Platform();
    return KeyValueStorage::TryGetValue<int32_t>(SessionCountKey).value_or(0);
}

void Parameters::CountSession()
{
    const int32_t count = KeyValueStorage::TryGetValue<int32_t>(SessionCountKey).value_or(0);
    KeyValueStorage::SetValue(SessionCountKey, count + 1);
}

} // namespace Brenzo::Core
