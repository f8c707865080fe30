#pragma once

#include "engine/log/Log.h"
#include "platform/android/AndroidBridge.h"
#include "platform/corvane/CorvaneResult.h"

#include <exception>

namespace Corvane::Games
{

/// Turns what the platform's library answers into results of ours.
struct AndroidJavaConverter
{
    static std::optional<CorvaneError> ToError(Android::Object& resultObject);
    static CorvaneResult<> toUntypedCorvaneResult(Android::Object& resultObject) { return {ToError(resultObject)}; }
    /// The parser gets the data, which may be null; it is not asked when there is an error.
    template <typename T, typename Parser>
    static CorvaneResult<T> toCorvaneResult(Android::Object& resultObject, Parser parser)
    {
        if (auto error = ToError(resultObject))
            return {.Error = std::move(error)};
        return {.Data = parser(resultObject.Get("data")), .Error = {}};
    }

    static std::string ToText(const Android::Value& data);
};

/// Handed to the library with a question; it answers on a thread of its own. What cannot be read completes the result
/// with an internal error, or whoever asked would wait for ever.
template <typename T, auto Parser = nullptr>
class AndroidResultCallback final : public Android::Proxy
{
public:
    AndroidResultCallback() : Proxy("com.corvane.games.Callback") {}

    Android::Value Invoke(std::string_view, const Android::Arguments& arguments) override
    {
        try
        {
            tcs->Complete(Convert(*arguments.at(0).ToObject()));
        }
        catch (const std::exception& error)
        {
            engine::Log::CurrentException("an answer of the platform");
            tcs->Complete({.Error = CorvaneError::InternalError(error.what())});
        }
        return {};
    }

    const PendingPtr<T> tcs = std::make_shared<PendingResult<T>>();

private:
    static CorvaneResult<T> Convert(Android::Object& resultObject)
    {
        if constexpr (std::is_void_v<T>)
            return AndroidJavaConverter::toUntypedCorvaneResult(resultObject);
        else
            return AndroidJavaConverter::toCorvaneResult<T>(resultObject, Parser);
    }
};

using AndroidLanguageCallback = AndroidResultCallback<std::string, &AndroidJavaConverter::ToText>;
using AndroidPlayerAuthorizationCodeCallback = AndroidResultCallback<std::string, &AndroidJavaConverter::ToText>;

/// Asks with a callback as the last argument.
template <typename Callback, typename... Arguments>
auto Ask(Android::Object& library, std::string_view method, Arguments&&... arguments)
{
    auto callback = std::make_shared<Callback>();
    library.Call(method, std::forward<Arguments>(arguments)..., callback);
    return callback->tcs;
}

} // namespace Corvane::Games
