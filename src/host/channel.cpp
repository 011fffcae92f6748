/*
 * Holds the process's one table of package functions, made at first use; an empty `call` answers
 * nothing.
 */
#include "host/channel.h"

namespace host::channel {

Services& services() {
    static Services services;
    return services;
}

std::optional<std::string> call(std::string_view function, const std::string& argument) {
    return services().call ? services().call(function, argument) : std::nullopt;
}

}  // namespace host::channel
