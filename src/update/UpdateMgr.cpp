#include "update/UpdateMgr.h"

#include "host/channel.h"
#include "host/clock.h"
#include "host/http.h"
#include "host/lock.h"
#include "host/package.h"
#include "host/signal.h"
#include "update/Lang.h"

namespace update {
namespace {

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

// It outlives the update: while a client plays from the cache, nothing in there may change.
std::unique_ptr<host::FileLock>& turn() {
    static std::unique_ptr<host::FileLock> lock;
    return lock;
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
    if (mayReload) turn() = std::make_unique<host::FileLock>(host::files::writable() / "update.lock");
}

std::optional<Version> UpdateMgr::getLocalPkgVersion() const {
    return localPkgManifest ? std::optional(localPkgManifest->version) : std::nullopt;
}

Cache::Path UpdateMgr::content() const { return local_manifest != localPkgManifest ? cache_ / "res" : Cache::Path(); }

void UpdateMgr::start(UpdateView& view) {
    view_ = &view;
    if (localPkgManifest) return takeTurn();
    host::warn("no local manifest");
    endWith(lang().noLocalManifest);
}

// Of clients that share the cache only one that has it to itself updates it. While another one does, this one waits;
// while others play, it plays what is there.
void UpdateMgr::takeTurn() {
    view_->hideUI();
    waitsForTurn_ = false;
    if (turn()->tryTake(host::FileLock::alone)) {
        initManifest();
        downloadServerCfg();
    } else if (turn()->tryTake(host::FileLock::shared)) {
        host::info("another client is playing: no update");
        useCached();
        end_ = End::enterGame;
    } else {
        waitsForTurn_ = true;
        view_->updateLoading();
    }
}

void UpdateMgr::initManifest() {
    if (cache_.isMoving() && !cache_.finishMove()) return clearStorage();
    if (useCached() || (!cache_.has(listFile) && !cache_.has("res"))) return;
    host::info("apk version > cache version !!!, remove cache data...");
    clearStorage();
}

bool UpdateMgr::useCached() {
    if (rules_.maySkipMajor) server_cfg = ServerCfg::parse(cache_.read(configFile), isIOS);
    const auto cached = shared(Manifest::parse(cache_.read(listFile)));
    if (!cached || compare(cached->version, localPkgManifest->version).whole() < 0 ||
        !cache_.covers(*localPkgManifest, *cached))
        return false;
    local_manifest = cached;
    return true;
}

void UpdateMgr::frame() {
    if (waitsForTurn_) takeTurn();
    if (downloads_) takeReports();
    // On a test's clock work takes no time, so that a run repeats exactly.
    if (work_.valid() && (host::clock::taken() || !isUnderWay(work_)))
        if (!host::guarded("update", [this] { finishWork(); })) endWith(lang().updateFail);
}

void UpdateMgr::finishWork() {
    try {
        work_.get()();
    } catch (const host::files::Unwritable& fault) {
        host::warn("the update can't write ", fault.what());
        offerOldContent();
    }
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
    downloads_ = std::make_unique<host::http::Downloads>(
        std::vector<host::http::Download>{{getUrl(server_cfg->checkUrl, zippedList), cache_ / zippedList,
                                           exact ? std::min(offered_.listSize, mostListBytes) : mostListBytes, exact}});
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
    cache_.clearStorage();
    local_manifest = localPkgManifest;
}

void UpdateMgr::enterGame() {
    cache_.dropUnfinished();
    waitsForTurn_ = !turn()->tryTake(host::FileLock::shared);  // another client was quicker and may change everything
    if (!waitsForTurn_) end_ = End::enterGame;
}

// An update that doesn't fit on this device keeps nobody from playing: what was there before is whole.
void UpdateMgr::offerOldContent() {
    downloads_.reset();
    ended_.clear();
    ask(lang().unwritable, [this] { enterGame(); });
}

}  // namespace update
