/*
 * Plays the platform's library on a FakePhone of its own, with answers ready for what the game
 * asks at its start. The library is registered under the class name that AndroidSdk looks for.
 * SignIn and SignOut change what getCurrentProfile answers and nothing more; TellOfChange sends
 * the event that makes the game look again. That event goes to the listener caught at
 * registerCorvaneCallback, so the game must have registered before it is sent.
 */
#pragma once

#include "platform/FakePhone.h"
#include "platform/corvane/AndroidSdk.h"

/// The platform's library on a phone: what every start of the game asks of it, and whoever a test signs in.
class FakePlatform
{
public:
    FakePlatform()
    {
        library->Answer("init", {});
        library->Answer("registerCrashReporterConfigChangeListener", {});
        library->Answer("getCvgSdkVersion", "7.1");
        library->Answer("getCvgSymbolicationId", "symbols");
        library->Answer("getCrashReporterConfig",
                        std::make_shared<FakeObject>(std::map<std::string, Android::Value>{
                            {"projectId", "game"}, {"playerId", "p1"}, {"applicationIsInForeground", true}}));
        // CallWith has put the proxy into the library's listener before it runs this function. It
        // is copied to events because a later call with a proxy of its own would replace the
        // listener.
        library->methods["registerCorvaneCallback"] = [this](const Android::Arguments&) {
            events = library->listener;
            return Android::Value();
        };
        SignOut();
        library->Answer("showCorvaneAccessUIIfNecessary", {});
        phone.activity->Answer("getApplicationContext", Named("context"));
        phone.classes[std::string(Corvane::Games::AndroidSdk::CV_KRELL_SDK_JAVA_OBJECT_NAME)] = library;
    }

    // For values that the game holds as an object and reads through toString.
    static std::shared_ptr<FakeObject> Named(const std::string& text)
    {
        auto object = std::make_shared<FakeObject>();
        object->Answer("toString", text);
        return object;
    }
    // A result carries either data or, as in SignOut, an error that is itself built by Failure.
    static std::shared_ptr<FakeObject> Success(Android::Value data)
    {
        return std::make_shared<FakeObject>(std::map<std::string, Android::Value>{{"data", std::move(data)}});
    }
    static std::shared_ptr<FakeObject> Failure(int32_t code, Android::Value message)
    {
        return std::make_shared<FakeObject>(
            std::map<std::string, Android::Value>{{"code", code}, {"message", std::move(message)}});
    }

    // Neither tells the game of it.
    void SignIn(const std::string& id, const std::string& language, const std::string& token)
    {
        const auto player = std::make_shared<FakeObject>();
        player->Answer("getPlayerId", id);
        player->Answer("getHandle", "Ann");
        player->Answer("getPreferredLanguage", language);
        player->Answer("getLegacyGamerProfileId", Success(Named(id)));
        player->Answer("getLegacyGamerAccessToken", Success(Named(token)));
        library->Answer("getCurrentProfile", Success(player));
    }
    void SignOut()
    {
        library->Answer("getCurrentProfile", std::make_shared<FakeObject>(std::map<std::string, Android::Value>{
                                                 {"error", Failure(-9, "nobody")}}));
    }
    /// The game hears of it in its next frame.
    void TellOfChange(const std::string& current, const std::string& previous) const
    {
        // The message is JSON inside a JSON string, hence the escaped quotes. With "p2" and "p1"
        // it reads {"current":{"playerId":"p2"},"previous":{"playerId":"p1"}} once unpacked. The
        // ids go in as they are, so they must hold no quotes or backslashes.
        events->Invoke("onCvEvent", {R"({"eventId":"onUserStateChange","eventMsg":"{\"current\":{\"playerId\":\")" +
                                     current + R"(\"},\"previous\":{\"playerId\":\")" + previous + R"(\"}}"})"});
    }

    FakePhone phone;
    std::shared_ptr<FakeObject> library = std::make_shared<FakeObject>();
    // Set when the game registers its callback; TellOfChange calls through it.
    Android::ProxyPtr events;
};
