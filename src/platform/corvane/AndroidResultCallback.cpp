/*
 * Converts Java result objects for the callbacks; a null error field means success.
 */
#include "platform/corvane/AndroidResultCallback.h"

namespace Corvane::Games
{

std::optional<CorvaneError> AndroidJavaConverter::ToError(Android::Object& resultObject)
{
    const auto error = resultObject.Get("error").As<Android::ObjectPtr>();
    if (!error)
        return std::nullopt;
    // The message may be null and then stays absent, but a code of another kind throws.
    return CorvaneError{error->Get("code").As<int32_t>(), error->Get("message").Text()};
}

std::string AndroidJavaConverter::ToText(const Android::Value& data)
{
    return data.ToObject()->ToString();
}

} // namespace Corvane::Games
