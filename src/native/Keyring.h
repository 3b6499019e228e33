// The system's keyring, asked without ever waiting for a person: a locked or missing one does not answer.
#pragma once

#include <optional>
#include <string>

namespace qv::keyring {

bool answers();

// Secrets belong to a folder of saved games and a name in it.
bool save(const std::string& folder, const std::string& name, const std::string& secret);
std::optional<std::string> read(const std::string& folder, const std::string& name);
void remove(const std::string& folder, const std::string& name);

}  // namespace qv::keyring
