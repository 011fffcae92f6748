#pragma once
#include <unistd.h>

#include <filesystem>
#include <string>

#include "core/versionConfig.h"
#include "host/channel.h"
#include "host/files.h"
#include "programs/checkout.h"

// Replaces the desktop's package during its lifetime: its store, its settings and its services. It has to be made
// before the Play.
class Package {
public:
    explicit Package(const std::string& downloadChannel = "qirv_cn") {
        std::filesystem::create_directories(folder_);
        host::files::writeWhole(folder_ / "client_params.json", R"({"download_channel":")" + downloadChannel + "\"}");
        host::files::prependSearchPath(folder_);
    }
    Package(const Package&) = delete;
    ~Package() {
        host::files::removeSearchPath(folder_);
        std::filesystem::remove_all(folder_);
        settings = before_;
        services = {};
    }

    VersionConfig& settings = own();
    host::channel::Services& services = host::channel::services();

private:
    static VersionConfig& own() {
        host::files::appendSearchPath(checkout::res());  // the settings are read once, possibly now
        return const_cast<VersionConfig&>(versionConfig());
    }

    const VersionConfig before_ = settings;
    const std::filesystem::path folder_ =
        std::filesystem::temp_directory_path() / ("package-" + std::to_string(getpid()));
};
