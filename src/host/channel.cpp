#include "host/channel.h"

namespace host::channel {

Services& services() {
    static Services services;
    return services;
}

}  // namespace host::channel
