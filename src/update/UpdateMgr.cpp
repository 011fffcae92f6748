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

// Each major version has a folder of its own, so that a package never reads updates for another one.
Cache cacheFor(const Manifest* packaged, const UpdateRules& rules) {
    std::string name = "ResUpdate";
    if (packaged && rules.folderPerMajor)
        name += '_' + std::to_string(packaged->version.numbers[0]) + '_' + std::to_string(packaged->version.numbers[1]);
    return Cache(host::files::writable() / name);
}

// The lock on the cache. It is kept after the update, since nothing in the cache may change while a client plays from
// it.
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

// Several clients can share the cache. This one updates it when no other uses it. It waits while another one updates
// it, and plays the cached content while others play.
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
    // With the clock of a test, the frame waits for the work to end, so that a run repeats exactly.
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

// Fetches one of the two small files. They stay in memory, so that a full disk doesn't matter when there is no update.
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

// When files keep failing, the server may have a newer version by now. Then the update begins anew with that one.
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
                // When the server went back to an older version, isDue() has emptied the cache, with the list.
                cache_.has(keptList) ? foundNewVersion() : downloadVersion();
            };
        });
    };
}

// Whether that version is to be fetched. If not, this has already ended the update.
bool UpdateMgr::isDue(const Version& offered) {
    host::debug("remote version, local version ", offered.text(), ' ', local_manifest->version.text());
    if (compare(offered, local_manifest->version).whole() < 0) {
        host::info("local apk versiton > remote version, remove cache...");
        clearStorage();  // the server's older version can still be newer than the package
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
        case State::DownloadManifest:  // a newer version's list would never have the size that was announced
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
    waitsForTurn_ = !turn()->tryTake(host::FileLock::shared);  // another client may be updating the cache now
    if (!waitsForTurn_) end_ = End::enterGame;
}

// When an update can't be written, the player may go on with the old content, which is still whole.
void UpdateMgr::offerOldContent() {
    downloads_.reset();
    ended_.clear();
    ask(lang().unwritable, [this] { enterGame(); });
}

}  // namespace update
