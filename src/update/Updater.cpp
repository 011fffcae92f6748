/*
 * Runs one UpdateMgr at a time, together with the layer that shows it. A frame delivers the
 * network's results first, then lets the manager act on them and moves the scene on. When the
 * manager asks for a reload, a new one is opened in the same frame.
 */
#include "update/Updater.h"

#include "host/channel.h"
#include "host/http.h"
#include "stage/director.h"
#include "update/UpdateLayer.h"
#include "update/UpdateMgr.h"

namespace update {

const UpdateRules& rulesOfThisBuild() { return OLDER_UPDATER ? olderRules : currentRules; }

Updater::Updater(std::string updateHost, const UpdateRules& rules) : updateHost_(std::move(updateHost)), rules_(rules) {
    host::channel::call("setBadge", "0");
    open();
}

Updater::~Updater() {
    stage::director().replaceScene(nullptr);
    stage::director().step(0);
}

void Updater::open() {
    const bool first = !manager_;
    manager_.reset();
    manager_ = std::make_unique<UpdateMgr>(rules_, updateHost_, first);
    const Cache& cache = manager_->cache();
    const auto layer = std::make_shared<UpdateLayer>(std::vector{cache.staged(ownFile), cache / ownFile});
    stage::director().replaceScene(layer);
    manager_->start(*layer);
}

bool Updater::frame(double seconds) {
    host::http::deliver();
    manager_->frame();
    stage::director().step(seconds);
    if (manager_->end() == UpdateMgr::End::reload) open();
    // After a reload this asks the new manager, so the caller's loop goes on.
    return manager_->end() == UpdateMgr::End::none;
}

bool Updater::entersGame() const { return manager_->end() == UpdateMgr::End::enterGame; }

std::filesystem::path Updater::content() const { return manager_->content(); }

}  // namespace update
