#pragma once

#include "core/json/JsonValue.h"
#include "profile/prizes/Prize.h"

#include <memory>
#include <string>
#include <vector>

/// The prizes that a message names. What is malformed, or unknown to this version, is left out and noted in the log.
namespace InboxRewards
{

/// Equal ones are one with the sum of their quantities.
std::vector<std::shared_ptr<Prize>> Read(const Brenzo::Core::JsonMap& data, const std::string& guid);

/// PISTOL, and a warning, for a number that is no class.
WeaponClass ToWeaponClass(int number);
bool IsWeaponClass(int number);

} // namespace InboxRewards
