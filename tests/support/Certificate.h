#pragma once

#include <cstdlib>
#include <filesystem>
#include <stdexcept>
#include <string>

/// Makes a certificate for this machine, which nobody vouches for, and its key.
inline void MakeCertificate(const std::filesystem::path& certificate, const std::filesystem::path& key)
{
    const std::string command = "openssl req -x509 -newkey rsa:2048 -nodes -days 2 -subj /CN=127.0.0.1 "
                                "-addext subjectAltName=IP:127.0.0.1 -out '" +
                                certificate.string() + "' -keyout '" + key.string() + "' 2>/dev/null";
    if (std::system(command.c_str()) != 0)
        throw std::runtime_error("openssl made no certificate");
}
