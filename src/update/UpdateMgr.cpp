#include "update/UpdateMgr.h"

#include "host/channel.h"
#include "host/clock.h"
#include "host/http.h"
#include "host/package.h"
#include "host/signal.h"
#include "update/Lang.h"

namespace update {
namespace {

constexpr std::uint64_t mostZippedList = 16 << 20;

bool isPlatformIOS() {
    using host::channel::Platform;
    const Platform platform = host::channel::services().platform;
    return platform == Platform::iphone || platform == Platform::ipad;
}

std::shared_ptr<const Manifest> shared(std::optional<Manifest> list) {
    return list ? std::make_shared<const Manifest>(std::move(*list)) : nullptr;
}

// A package of another major version never sees what was fetched for the one before it.
Cache cacheFor(const Manifest* packaged, const UpdateRules& rules) {
    std::string name = "ResUpdate";
    if (packaged && rules.folderPerMajor)
        name += '_' + std::to_string(packaged->version.numbers[0]) + '_' + std::to_string(packaged->version.numbers[1]);
    return Cache(host::files::writable() / name);
}

}  // namespace

UpdateMgr::UpdateMgr(const UpdateRules& rules, std::string updateHost, bool mayReload)
    : rules_(rules),
      updateHost_(std::move(updateHost)),
      mayReload_(mayReload),
      isIOS(isPlatformIOS()),
      localPkgManifest(shared(Manifest::parse(host::files::readPackaged(listFile).value_or(""), isIOS))),
      cache_(cacheFor(localPkgManifest.get(), rules)),
      local_manifest(localPkgManifest) {
    host::debug("storagePath = ", (cache_ / "").string());
    if (localPkgManifest) initManifest();
    initSearchPath();
}

std::optional<Version> UpdateMgr::getLocalPkgVersion() const {
    return localPkgManifest ? std::optional(localPkgManifest->version) : std::nullopt;
}

void UpdateMgr::initManifest() {
    if (rules_.maySkipMajor) server_cfg = ServerCfg::parse(cache_.read(configFile), isIOS);
    if (cache_.isMoving()) {
        changedContent_ = true;
        if (!cache_.finishMove()) return clearStorage();
    }
    const auto cached = shared(Manifest::parse(cache_.read(listFile)));
    if (cached && compare(cached->version, localPkgManifest->version).whole() >= 0 &&
        cache_.covers(*localPkgManifest, *cached)) {
        local_manifest = cached;
    } else if (cached || cache_.has("res")) {
        host::info("apk version > cache version !!!, remove cache data...");
        clearStorage();
    }
}

void UpdateMgr::start(UpdateView& view) {
    view_ = &view;
    if (localPkgManifest) return downloadServerCfg();
    host::warn("no local manifest");
    endWith(lang().noLocalManifest);
}

void UpdateMgr::frame() {
    if (downloads_) takeReports();
    // On a test's clock work takes no time, so that a run repeats exactly.
    if (work_.valid() && (host::clock::taken() || work_.wait_for(std::chrono::seconds(0)) == std::future_status::ready))
        if (!host::guarded("update", [this] { work_.get()(); })) endWith(lang().updateFail);
}

void UpdateMgr::inBackground(std::function<Step()> work) { work_ = std::async(std::launch::async, std::move(work)); }

// The two small files stay in memory: with nothing new, a full disk keeps nobody from playing.
void UpdateMgr::fetchText(const std::string& from, const char* file, std::function<bool(const std::string&)> read,
                          Step failed) {
    if (!failed) failed = [this] { retryDownload(); };
    const std::string address = getUrl(from, file);
    if (!host::http::isSecure(address)) {
        host::warn("invalid server cfg url !!!! ", address);
        return failed();
    }
    host::http::post({.address = address, .mostBytes = 1 << 20, .get = true},
                     [this, life = host::Life(life_), file, read, failed](const host::http::Answer& answer) {
                         if (life.expired() || (answer.ok && read(answer.text))) return;
                         if (!answer.ok) host::info("onError ", file, ' ', answer.failure);
                         failed();
                     });
}

void UpdateMgr::downloadServerCfg() {
    updateState = State::DownloadServerCfg;
    const std::string& from = updateHost_.empty() ? localPkgManifest->serverCfgUrl : updateHost_;
    fetchText(from, configFile, [this](const std::string& text) {
        auto config = ServerCfg::parse(text, isIOS);
        if (!config) return false;
        server_cfg = std::move(config);
        cache_.note(configFile, text);
        server_cfg->updateEnabled ? downloadVersion() : enterGame();
        return true;
    });
}

void UpdateMgr::downloadVersion() {
    updateState = State::DownloadVersion;
    fetchText(server_cfg->checkUrl, versionFile, [this](const std::string& text) {
        const auto file = VersionFile::parse(text);
        if (!file) return false;
        offered_ = *file;
        cache_.note(versionFile, text);
        judgeVersion();
        return true;
    });
}

// Files that keep failing may be those of a version that is no longer served.
void UpdateMgr::unlessServerMovedOn(Step goOn) {
    view_->hideUI();
    if (updateState < State::DownloadMyself) return goOn();
    const auto movedOn = [this](const std::string& text) {
        const auto file = VersionFile::parse(text);
        if (!file || file->version == offered_.version) return false;
        retryCount = 0;
        downloadVersion();
        return true;
    };
    fetchText(server_cfg->checkUrl, versionFile, movedOn, std::move(goOn));
}

void UpdateMgr::judgeVersion() {
    if (!isDue(offered_.version)) return;
    inBackground([this, cache = cache_, version = offered_.version]() -> Step {
        const auto kept = cache.has(resumeFile) ? shared(Manifest::parse(cache.read(keptList))) : nullptr;
        if (kept && kept->version == version)
            return [this, kept] {
                host::info("resume last download ...");
                remote_manifest = kept;
                foundNewVersion();
            };
        cache.dropUnfinished();
        return [this] { downloadManifest(); };
    });
}

void UpdateMgr::downloadManifest() {
    updateState = State::DownloadManifest;
    const bool exact = rules_.checksListSize;
    batch_.clear();
    downloads_ = std::make_unique<host::http::Downloads>(std::vector<host::http::Download>{
        {getUrl(server_cfg->checkUrl, zippedList), cache_ / zippedList,
         exact ? std::min(offered_.listSize, mostZippedList) : mostZippedList, exact}});
    afterDownloads_ = [this] {
        inBackground([this, cache = cache_]() -> Step {
            return [this, fetched = shared(cache.unpackList())] {
                remote_manifest = fetched;
                if (!fetched) return retryDownload();
                if (!isDue(fetched->version)) return;
                // A roll-back has emptied the cache, and the list has gone with it.
                cache_.has(keptList) ? foundNewVersion() : downloadVersion();
            };
        });
    };
}

// Whether that version is to be fetched; if not, the update has found its end.
bool UpdateMgr::isDue(const Version& offered) {
    host::debug("remote version, local version ", offered.text(), ' ', local_manifest->version.text());
    if (compare(offered, local_manifest->version).whole() < 0) {
        host::info("local apk versiton > remote version, remove cache...");
        clearStorage();  // the server went back, yet may still be ahead of the package
    }
    const Comparison order = compare(offered, local_manifest->version);
    if (order.major > 0) {
        clearStorage();
        endWith(lang().newMajorVesion);
        return false;
    }
    if (order.whole() <= 0) enterGame();
    return order.whole() > 0;
}

Comparison UpdateMgr::compare(const Version& first, const Version& second) const {
    return compareVersion(first, second, rules_.maySkipMajor && server_cfg && server_cfg->skipCmpBigVer);
}

void UpdateMgr::retryDownload() {
    host::info("retryDownload: ", retryCount);
    if (++retryCount <= RETRY_MAX) return resume();
    ask(lang().networkError, [this] { unlessServerMovedOn([this] { resume(); }); });
}

void UpdateMgr::resume() {
    view_->hideUI();
    switch (updateState) {
        case State::None:
        case State::DownloadServerCfg:
            return downloadServerCfg();
        case State::DownloadVersion:
        case State::DownloadManifest:  // the server may have moved on, and then the size would never fit
            return downloadVersion();
        case State::DownloadMyself:
            return downloadMyself();
        case State::Updating:
            return downloadAssets();
    }
}

void UpdateMgr::ask(std::string_view text, Step yes) {
    view_->showPopup(text, std::move(yes), [this] { end_ = End::exitGame; });
}

void UpdateMgr::endWith(std::string_view text) {
    view_->showPopup(text, [this] { end_ = End::exitGame; });
}

void UpdateMgr::clearStorage() {
    changedContent_ = changedContent_ || cache_.has("res");
    cache_.clearStorage();
    local_manifest = localPkgManifest;
    initSearchPath();
}

void UpdateMgr::initSearchPath() {
    const Cache::Path folder = local_manifest != localPkgManifest ? cache_ / "res" : Cache::Path();
    changedContent_ = changedContent_ || folder != host::files::overlay();
    host::files::setOverlay(folder);
}

void UpdateMgr::enterGame() {
    cache_.dropUnfinished();
    initSearchPath();
    end_ = End::enterGame;
}

}  // namespace update
