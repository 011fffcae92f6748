// The account platform and the login server.
#include "standin/server.h"

namespace standin {

Answer accountPlatform(World&, const Request&, std::int64_t) { return {.text = "", .status = 404}; }

Answer loginServer(World&, const Request& request, std::int64_t) {
    if (request.path != "/login_server/getServerList") return {.text = "", .status = 404};
    return {Json::array().dump()};
}

}  // namespace standin
