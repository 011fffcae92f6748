/*
 * Answers the client's update check with a file from a folder or, without one, with one of two
 * JSON texts made on the spot. The environment is read at each request, and whatever finds no
 * answer ends in the 404.
 */
#include "standin/updates.h"

#include <cstdlib>

#include "core/versionConfig.h"
#include "host/package.h"

namespace standin {

Answer updateServer(const World& world, const Request& request) {
    const std::string name = request.path.substr(std::string_view("/update/").size());
    // With a folder, an unsafe name or an unreadable file ends in the 404 and not in the made-up
    // answers below.
    if (const char* folder = std::getenv("UPDATES")) {
        if (host::files::isSafeName(name))
            if (auto file = host::files::readFile(host::files::Path(folder) / name)) return {std::move(*file)};
    } else if (name == "server_cfg.json") {
        const std::string here = world.address + "/update";
        const Json hosts = {{"checkUrl", here}, {"cdnUrl", here}, {"cdnUrl2", ""}};
        return {Json{{"updateEnabled", "true"}, {"updateUrl", {{"url_android", hosts}}}}.dump()};
    } else if (name == "version.manifest") {
        // Padded to three dots, so 1.0 becomes 1.0.0.0.
        std::string version = versionConfig().packageVersion;
        while (std::ranges::count(version, '.') < 3) version += ".0";
        return {Json{{"version", version}}.dump()};
    }
    return {.text = "", .status = 404};
}

}  // namespace standin
