/*
 * Builds Android send intents and opens the system's chooser for them. Both entry points use the
 * current Bridge without a check, so callers must make sure there is one.
 */
#include "platform/android/ShareSheet.h"

namespace Android::ShareSheet
{

namespace
{

constexpr const char* IntentClass = "android.content.Intent";

ObjectPtr SendIntent(const std::optional<std::string>& text)
{
    const ObjectPtr intent = Bridge::Current()->Create(IntentClass, {"android.intent.action.SEND"});
    // Without a text the extra is passed as a Java null.
    intent->Call("putExtra", "android.intent.extra.TEXT", text ? Value(*text) : Value());
    return intent;
}

void Start(const ObjectPtr& intent)
{
    Bridge& phone = *Bridge::Current();
    phone.CurrentActivity()->Call("startActivity", phone.Class(IntentClass)->Call("createChooser", intent, "Share"));
}

} // namespace

void ShareText(const std::string& text)
{
    Start(SendIntent(text));
}

void SharePicture(const Bytes& png, const std::string& fileName, const std::optional<std::string>& text,
                  const std::string& providerClass, const std::string& authority)
{
    constexpr int32_t GrantReading = 1;
    Bridge& phone = *Bridge::Current();
    const ObjectPtr activity = phone.CurrentActivity();
    // Lies in the app's cache folder, which the provider's declared paths must cover, or
    // getUriForFile throws.
    const ObjectPtr file = phone.Create("java.io.File", {activity->Call("getCacheDir"), fileName});
    const ObjectPtr stream =
        phone.Create("java.io.BufferedOutputStream", {phone.Create("java.io.FileOutputStream", {file})});
    stream->Call("write", png);
    stream->Call("flush");
    // Must come before the intent starts, or the other app could read a file whose last bytes are
    // still buffered.
    stream->Call("close");
    const Value uri = phone.Class(providerClass)->Call("getUriForFile", activity, authority, file);

    const ObjectPtr intent = SendIntent(text);
    // The other app has no right to the provider's URI of its own; this flag grants reading.
    intent->Call("addFlags", GrantReading);
    intent->Call("putExtra", "android.intent.extra.STREAM", uri);
    intent->Call("setType", "image/png");
    Start(intent);
}

} // namespace Android::ShareSheet
