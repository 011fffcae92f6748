// Fetches the files of a list and moves them into the cache. Work in the background uses copies of the manager's data.
// It returns a step that runs on the main thread, and only that step may touch the manager.
#include <set>

#include "host/clock.h"
#include "host/files.h"
#include "host/log.h"
#include "host/zip.h"
#include "update/Lang.h"
#include "update/UpdateMgr.h"

namespace update {
namespace {

using Paths = DownloadList::Paths;

// A total of exactly this size is still fetched without a question. It is also the floor for the
// unpacking limit: archives of even a tiny update may grow to 20 * 307200 = 6144000 bytes unasked.
constexpr std::uint64_t fetchedUnasked = 300 * 1024;  // bytes
constexpr std::uint64_t usualGrowth = 20;  // the player is asked before archives that unpack to more than 20 times this
constexpr double savePause = 0.5;          // seconds between two writes of the download list

// Keeps the order within `from` and empties it: {a, b} put in front of {c} gives {a, b, c}. The
// two must be different lists.
void requeue(Paths& from, Paths& pending, bool inFront) {
    pending.insert(inFront ? pending.begin() : pending.end(), from.begin(), from.end());
    from.clear();
}

std::string questionAbout(std::uint64_t bytes) {
    std::string question(lang().newVesion);
    return question.replace(question.find("%s"), 2, sizeText(bytes));
}

// Lists what is left to fetch and to unpack. The record of an earlier run can be out of date, so the files in the
// staging folder are checked.
DownloadList plan(const Cache& cache, const Manifest& fetched, const Paths& changed, bool wrongFirst) {
    // Only the wrong files of the old record are used, and they have to be read before note()
    // below overwrites it. What has arrived is judged by the digests of the staged files.
    const Paths wrong = DownloadList::parse(cache.read(resumeFile)).value_or(DownloadList()).fileSizeError;
    const std::set wasWrong(wrong.begin(), wrong.end());
    DownloadList list{fetched.version};
    for (const std::string& path : changed) {
        if (!cache.holds(path, fetched.assets.at(path)))
            (wasWrong.contains(path) ? list.fileSizeError : list.assets).push_back(path);
        else if (isArchive(path))
            list.downloadedZips.push_back(path);
    }
    requeue(list.fileSizeError, list.assets, wrongFirst);
    cache.note(resumeFile, list.dump(fetched));
    return list;
}

}  // namespace

void UpdateMgr::foundNewVersion() {
    host::info("FoundNewVersion ", remote_manifest->version.text());
    inBackground([this, cache = cache_, local = local_manifest, fetched = remote_manifest, rules = rules_]() -> Step {
        const Difference difference = genDiff(*local, *fetched);
        return [this, difference, list = plan(cache, *fetched, difference.changed, rules.wrongFilesFirst)] {
            difference_ = difference;
            download_list = list;
            offer();
        };
    });
}

void UpdateMgr::offer() {
    const std::uint64_t allBytes = bytesOf(difference_.changed);  // including files that an earlier run has fetched
    // Can't fall below zero, since Manifest::parse() refuses lists whose sizes add up to more than
    // mostUpdateBytes.
    room_ = mostUpdateBytes - allBytes;
    // Counted from the full update, so that a resumed one with little left to fetch gets the same
    // limit: 10 MB give 200 MB.
    agreedBytes_ = usualGrowth * std::max(allBytes, fetchedUnasked);
    totalBytes = bytesOf(download_list.assets);
    saved_ = host::clock::steady();
    host::info("==download total size: ", totalBytes);
    if (mayReload_ && !download_list.assets.empty() && download_list.assets.front() == ownFile) return downloadMyself();
    view_->setTipStrVisible(totalBytes > fetchedUnasked);
    if (totalBytes <= fetchedUnasked) return downloadAssets();
    ask(questionAbout(totalBytes), [this] { downloadAssets(); });
}

// Fetches the layout alone and then ends with End::reload, upon which Updater::open() makes a new
// manager. strikeOut() has run before the step does, so the layout is still in `assets` only if it
// failed.
void UpdateMgr::downloadMyself() {
    updateState = State::DownloadMyself;
    fetch({std::string(ownFile)}, [this] {
        if (!download_list.fileSizeError.empty()) return askAboutWrongFiles();
        if (std::ranges::count(download_list.assets, ownFile) > 0) return retryDownload();
        host::info("end download update myself, restart now...");
        end_ = End::reload;
    });
}

void UpdateMgr::downloadAssets() {
    updateState = State::Updating;
    fetch(download_list.assets, [this] { endOfBatch(); });
    showProgress();
}

// `then` runs from takeReports() after the batch has ended, unless the second host takes over. The
// downloads keep the order of `paths`, since takeReports() finds a path in batch_ by its index.
void UpdateMgr::fetch(Paths paths, Step then) {
    std::vector<host::http::Download> files;
    for (const std::string& path : paths) {
        const Asset& asset = remote_manifest->assets.at(path);
        files.push_back({.address = getUrl(usesSecondHost() ? server_cfg->cdnUrl2 : server_cfg->cdnUrl,
                                           addTimeStampForPath(path, asset.timeStamp)),
                         .to = cache_.staged(path),
                         .size = asset.fileSize,
                         .md5 = asset.md5});
    }
    // What is left can exceed totalBytes, for example when a resumed run has 0 bytes to fetch and
    // then finds a broken archive of 5 MB. The minimum gives 0 there instead of a huge unsigned
    // number.
    finishBytes = totalBytes - std::min(totalBytes, bytesOf(download_list.assets));
    batch_ = std::move(paths);
    afterDownloads_ = std::move(then);
    downloads_ = std::make_unique<host::http::Downloads>(std::move(files));
}

// Arrived archives wait for unpacking, wrong files wait for the player's answer, and failed ones
// stay in `assets` for the next attempt. An empty batch_ means that the zipped list is being
// fetched, which belongs to no queue.
void UpdateMgr::takeReports() {
    using enum host::http::Downloads::Outcome;
    for (const auto& [index, outcome, failure] : downloads_->take()) {
        const std::string_view path = batch_.empty() ? std::string_view(zippedList) : batch_[index];
        if (outcome != arrived) host::info(outcome == wrong ? "wrong file size ---> " : "onError ", path, ' ', failure);
        if (outcome == unwritten) return offerOldContent();
        if (outcome == failed || batch_.empty()) continue;
        ended_.insert(path);
        if (outcome == wrong)
            download_list.fileSizeError.emplace_back(path);
        else if (isArchive(path))
            download_list.downloadedZips.emplace_back(path);
    }
    if (!ended_.empty() && host::clock::steady() - saved_ >= savePause && !isUnderWay(saving_)) saveDownloadList();
    if (updateState == State::Updating) showProgress();
    if (!downloads_->finished()) return;
    // Has to come before afterDownloads_, whose steps take whatever is left in `assets` for
    // failed.
    strikeOut();
    if (!download_list.fileSizeError.empty()) saveDownloadList();
    const bool stalled = std::exchange(downloads_, nullptr)->stalled();
    if (stalled && turnToSecondHost()) return;
    // The step is taken out first: it may call fetch(), which would otherwise overwrite the
    // function while it runs.
    std::exchange(afterDownloads_, {})();
}

// Removes the files that have ended from the download list. The list can be long, so takeReports() only marks them.
void UpdateMgr::strikeOut() {
    if (ended_.empty()) return;
    std::erase_if(download_list.assets, [this](const std::string& path) { return ended_.contains(path); });
    ended_.clear();
}

bool UpdateMgr::usesSecondHost() const { return retryCount > RETRY_MAX && !server_cfg->cdnUrl2.empty(); }

// A host from which hardly anything comes isn't tried three more times. Without a second host the player is asked at
// once.
bool UpdateMgr::turnToSecondHost() {
    // The count is raised to RETRY_MAX even when no host is changed. One more makes
    // usesSecondHost() true, and with the count already above RETRY_MAX the caller goes on to its
    // own step.
    const bool first = updateState >= State::DownloadMyself && retryCount <= RETRY_MAX;
    retryCount = std::max(retryCount, RETRY_MAX);
    if (!first || server_cfg->cdnUrl2.empty()) return false;
    ++retryCount;
    resume();
    return true;
}

void UpdateMgr::endOfBatch() {
    if (!download_list.fileSizeError.empty()) return askAboutWrongFiles();
    const auto goOn = [this] {
        if (download_list.assets.empty()) return moveIn();
        host::info("has unfinish download, now retry...");
        retryDownload();
    };
    // With failed files left, olderRules unpack now, while currentRules go straight to the retry
    // and unpack when everything is there.
    if (!download_list.assets.empty() && !rules_.unpacksEveryBatch) return goOn();
    if (rules_.tellsOfUnpacking) view_->setTipStr(lang().decompresing);
    decompressZipFiles(goOn);
}

void UpdateMgr::decompressZipFiles(Step then) {
    inBackground([this, then, cache = cache_, fetched = remote_manifest, zips = download_list.downloadedZips,
                  agreed = agreedBytes_, room = room_]() mutable -> Step {
        std::uint64_t content = 0;
        // The sizes are added up first, so that the question comes before the unpacking. A sum
        // above `room` isn't asked about, as a yes couldn't raise that limit.
        for (const std::string& path : zips) content += host::zip::contentBytes(cache.staged(path));
        if (content > agreed && content <= room)
            return [this, content] {
                ask(questionAbout(content), [this, content] {
                    // On the second pass the sum is compared with itself, say 350 MB > 350 MB, so
                    // there is no second question.
                    agreedBytes_ = content;
                    view_->updateLoading(100);
                    endOfBatch();
                });
            };
        Paths broken;
        // `room` is passed by reference and handed back to room_ below, so that all batches share
        // one limit. unpack() deletes an archive that fails, which is why it has to be fetched
        // again.
        for (const std::string& path : zips)
            if (!cache.unpack(path, fetched->assets.at(path), room)) broken.push_back(path);
        return [this, then, broken, room] {
            room_ = room;
            download_list.downloadedZips.clear();
            download_list.unzipFails = broken;
            if (broken.empty()) return then();
            for (const std::string& path : broken) host::info("decompress fail--> ", path);
            saveDownloadList();
            ask(lang().decompressFail, [this] { redownloadUnzipFails(); });
        };
    });
}

void UpdateMgr::askAboutWrongFiles() {
    ask(lang().fileSizeWrong, [this] { unlessServerMovedOn([this] { redownloadFileSizeError(); }); });
}

void UpdateMgr::redownloadFileSizeError() {
    requeue(download_list.fileSizeError, download_list.assets, rules_.wrongFilesFirst);
    saveDownloadList();
    if (!rules_.wrongFilesFirst) return downloadAssets();
    // This also leads back to the first host, since usesSecondHost() goes by the count.
    retryCount = 0;
    retryDownload();
}

void UpdateMgr::redownloadUnzipFails() {
    requeue(download_list.unzipFails, download_list.assets, false);
    saveDownloadList();
    downloadAssets();
}

void UpdateMgr::moveIn() {
    inBackground([this, cache = cache_, difference = difference_, fetched = remote_manifest,
                  saving = saving_.share()]() -> Step {
        // A successful move ends by deleting the record of the download. A write that came later
        // would bring it back.
        if (saving.valid()) saving.wait();
        if (const Paths lost = cache.lost(difference, *fetched); !lost.empty())
            return [this, lost] {
                download_list.assets = lost;
                retryDownload();
            };
        if (!cache.moveIn(difference)) return [this] { ask(lang().fileRenameFail, [this] { downloadAssets(); }); };
        return [this] {
            host::info("UpdateSuccess");
            local_manifest = remote_manifest;
            enterGame();
        };
    });
}

// For example, 400 bytes from before and 100 from this batch out of 1000 give 50. With nothing to
// fetch it shows 100 instead of dividing by zero.
void UpdateMgr::showProgress() {
    const auto done = static_cast<double>(finishBytes + downloads_->received());
    view_->updateLoading(totalBytes > 0 ? 100 * done / static_cast<double>(totalBytes) : 100);
}

std::uint64_t UpdateMgr::bytesOf(const Paths& paths) const {
    std::uint64_t bytes = 0;
    for (const std::string& path : paths) bytes += remote_manifest->assets.at(path).fileSize;
    return bytes;
}

// Writes the list in the background, since the disk can be busy with the files themselves. Each write waits for the one
// before.
void UpdateMgr::saveDownloadList() {
    strikeOut();
    saved_ = host::clock::steady();
    // The task takes the previous future with it, which leaves saving_ empty; otherwise the
    // assignment would block here until that write was done. Waiting inside the task keeps an
    // older list from overwriting a newer one.
    saving_ = std::async(std::launch::async, [before = std::move(saving_), file = cache_ / resumeFile,
                                              list = download_list, fetched = remote_manifest]() mutable {
        if (before.valid()) before.get();
        host::files::writeWhole(file, list.dump(*fetched));
    });
}

}  // namespace update
