#pragma once
#include <future>
#include <memory>
#include <unordered_set>

#include "host/download.h"
#include "update/UpdateRules.h"
#include "update/UpdateView.h"
#include "update/cache.h"

namespace update {

// Runs the steps of an update: configuration, version, list, the scene's own layout, all other files, the move into the
// cache. A step that fails is tried again three times, then whenever the player says so.
class UpdateMgr {
public:
    enum class End { none, enterGame, exitGame, reload };

    // `updateHost` replaces the address in the packaged list, unless it is empty. Only the first manager of a start may
    // ask for a reload.
    UpdateMgr(const UpdateRules& rules, std::string updateHost, bool mayReload);

    void start(UpdateView& view);
    void frame();
    End end() const { return end_; }

    const Cache& cache() const { return cache_; }
    Cache::Path content() const;  // the folder to read before the package; empty for none
    std::optional<Version> getLocalPkgVersion() const;
    const std::optional<ServerCfg>& getServerCfg() const { return server_cfg; }

private:
    enum class State { None, DownloadServerCfg, DownloadVersion, DownloadManifest, DownloadMyself, Updating };
    using Step = std::function<void()>;

    // ---- UpdateMgr.cpp: looks for a new version
    void takeTurn();
    void initManifest();
    bool useCached();
    void downloadServerCfg();
    void downloadVersion();
    void judgeVersion();
    void downloadManifest();
    bool isDue(const Version& offered);
    Comparison compare(const Version& first, const Version& second) const;
    void fetchText(const std::string& host, const char* file, std::function<bool(const std::string&)> read,
                   Step failed = {});  // without `failed` the step is tried again
    void unlessServerMovedOn(Step goOn);
    void retryDownload();
    void resume();
    void ask(std::string_view text, Step yes);
    void endWith(std::string_view text);
    void clearStorage();
    void enterGame();
    void offerOldContent();
    void inBackground(std::function<Step()> work);  // the step that it returns runs in a later frame
    void finishWork();
    static bool isUnderWay(const auto& future) {
        return future.valid() && future.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
    }

    // ---- UpdateMgr_files.cpp: fetches its files
    void foundNewVersion();
    void offer();
    void downloadMyself();
    void downloadAssets();
    void fetch(DownloadList::Paths paths, Step then);
    void takeReports();
    void strikeOut();
    bool turnToSecondHost();
    bool usesSecondHost() const;
    void endOfBatch();
    void decompressZipFiles(Step then);
    void askAboutWrongFiles();
    void redownloadFileSizeError();
    void redownloadUnzipFails();
    void moveIn();
    void showProgress();
    std::uint64_t bytesOf(const DownloadList::Paths& paths) const;
    void saveDownloadList();

    static constexpr int RETRY_MAX = 3;

    const UpdateRules rules_;
    const std::string updateHost_;
    const bool mayReload_;
    const bool isIOS;
    const std::shared_ptr<const Manifest> localPkgManifest;
    const Cache cache_;
    std::shared_ptr<const Manifest> local_manifest, remote_manifest;
    std::optional<ServerCfg> server_cfg;
    VersionFile offered_;
    Difference difference_;
    DownloadList download_list;

    UpdateView* view_ = nullptr;
    State updateState = State::None;
    End end_ = End::none;
    bool waitsForTurn_ = false;
    int retryCount = 0;
    std::uint64_t totalBytes = 0;    // to be fetched by this update
    std::uint64_t finishBytes = 0;   // fetched before the current batch
    std::uint64_t agreedBytes_ = 0;  // archives may unpack to that much without a question
    std::uint64_t room_ = 0;         // archives may unpack to that much at all
    double saved_ = 0;               // time of the latest write of the download list, in host::clock::steady()

    std::unique_ptr<host::http::Downloads> downloads_;
    DownloadList::Paths batch_;                   // the files that `downloads_` fetches; empty for the zipped list
    std::unordered_set<std::string_view> ended_;  // files of the batch to be removed from the download list
    Step afterDownloads_;
    std::future<Step> work_;
    std::future<void> saving_;
    const std::shared_ptr<const void> life_ = std::make_shared<char>();
};

}  // namespace update
