/*
 * Copies the facts that the system reports into the fields that Parameters hands out, with
 * "unknown" for each text left empty. The advertising fields are not touched and keep their
 * defaults; the security score starts at 0 and can be set later through Parameters.
 */
#include "core/device/ParametersPlatform.h"

#include "core/device/Parameters.h"

namespace Brenzo::Core
{

namespace
{

std::string OrUnknown(const std::string& text)
{
    return text.empty() ? std::string(Parameters::UnknownParamString) : text;
}

} // namespace

// The initialisers stand in the order of the members, which is the order C++ runs them in whatever
// is written here.
ParametersPlatform::ParametersPlatform(const platform::DeviceFacts& facts)
    : AppVersion(OrUnknown(facts.bundleVersion)), AppVersionCode(OrUnknown(facts.bundleVersionInternal)),
      BundleIdentifier(OrUnknown(facts.packageName)), Carrier(OrUnknown(facts.carrier)),
      DeviceName(OrUnknown(facts.device)), DeviceShortName(OrUnknown(facts.deviceShort)),
      DeviceType(facts.isTablet ? "tablet" : "phone"), DeviceManufacturer(OrUnknown(facts.manufacturer)),
      IsTablet(facts.isTablet), Language(OrUnknown(facts.defaultLanguage)), Locale(OrUnknown(facts.locale)),
      // The one edition that the backend and the inbox know, on the desktop too.
      OS("android"), OsVersion(OrUnknown(facts.systemVersion)), UDID(OrUnknown(facts.deviceId)),
      SecurityScore(Parameters::UnknownParamInt)
{}

} // namespace Brenzo::Core
