/*
 * Runs the game in turns of an update and a client, and hands over from one to the other within a
 * frame. An update that lets the player in leaves a folder of newer files, which is put in place
 * before the client is made. A client that asks for a restart is destroyed, and the next update
 * starts from the package's own files.
 */
#include "app/launch.h"

#include "app/client.h"
#include "core/versionConfig.h"
#include "data/land.h"
#include "host/package.h"
#include "stage/armature_file.h"
#include "stage/layout.h"
#include "stage/picture.h"
#include "stage/sound.h"
#include "update/Updater.h"

void forgetContent() {
    stage::forgetLayouts();
    stage::forgetArmatureFiles();
    stage::forgetPictures();
    stage::sound::close();  // the next sound opens the sound device again
    data::forgetLand();
}

void useContent(const std::filesystem::path& updated) {
    // With the same folder as before, everything loaded stays valid and is kept.
    if (updated == host::files::overlay()) return;
    host::files::setOverlay(updated);
    forgetContent();
}

Launch::Launch() { update(); }

Launch::~Launch() = default;

void Launch::update() {
    // The client goes first, because it still uses the content that the next line may drop.
    client_.reset();
    useContent({});
    updater_ = std::make_unique<update::Updater>(versionConfig().updateHost);
}

bool Launch::frame(double seconds) {
    if (client_) {
        if (client_->frame(seconds)) return true;
        if (!client_->wantsRestart()) return false;
        // Goes straight on to the new updater's first frame, so a restart costs no empty frame.
        update();
    }
    if (updater_->frame(seconds)) return true;
    if (!updater_->entersGame()) return false;
    // Fetched before the updater is destroyed, and used only after that.
    const auto content = updater_->content();
    updater_.reset();
    useContent(content);
    client_ = std::make_unique<Client>();
    return true;
}

double Launch::frameInterval() const { return client_ ? client_->frameInterval() : 1.0 / 60; }
