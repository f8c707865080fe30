#pragma once

#include "platform/android/AndroidBridge.h"

/// Lets the player choose an app for something of the game's.
namespace Android::ShareSheet
{

void ShareText(const std::string& text);
/// The provider lets the other app read the file.
void SharePicture(const Bytes& png, const std::string& fileName, const std::optional<std::string>& text,
                  const std::string& providerClass, const std::string& authority);

} // namespace Android::ShareSheet
