// Every text that the client shows passes through here, with the Chinese text itself as key.
//     I18N("普通 %d", 5)
// The text table may hold another text for a key; a few texts gain colours. "%d" and "%s" take the next
// argument of any kind, "%02d" and "%.1f" shape numbers, "%%" is a percent sign. A placeholder without an
// argument stays as it is.
#pragma once

#include <filesystem>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>

#include "base/Value.h"

namespace qv {

// The text table (key → text, empty for the key itself) and the colours for some texts.
// With `collect`, keys that the table lacks are added to it for translation, if it can be written.
void loadTexts(const std::filesystem::path& document, const std::filesystem::path& markup, bool collect = false);

std::string formatText(std::string_view text, std::initializer_list<Value> arguments);
std::string translated(std::string_view key);

template <class T>
Value textArgument(const T& argument) {
    if constexpr (std::is_convertible_v<T, std::string_view>)
        return std::string(std::string_view(argument));
    else if constexpr (std::is_integral_v<T>)
        return static_cast<std::int64_t>(argument);
    else
        return argument;
}

template <class... Arguments>
std::string I18N(std::string_view key, const Arguments&... arguments) {
    return formatText(translated(key), {textArgument(arguments)...});
}

}  // namespace qv
