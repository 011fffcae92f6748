/*
 * Builds the settings window: tiles for music, effects and power saving, a box for voice messages,
 * and buttons that open other windows. Choices are written to g_saveCache at once. The tiles also
 * take effect immediately, whereas the server choice is for the next login. An extra node on top
 * counts touches for the hidden choice of picture depth.
 */
#include "doors/login.h"

#include "core/display.h"
#include "core/localization.h"
#include "core/musicManager.h"
#include "core/saveCache.h"
#include "core/sceneManager.h"
#include "core/settings.h"
#include "core/versionConfig.h"
#include "doors/city.h"
#include "doors/items.h"
#include "game/login/AreaSelectLayer.h"
#include "game/login/NoticeLayer.h"
#include "game/login/PluginChannel.h"
#include "game/login/sdkManager.h"
#include "game/login/settingNoticeLayer.h"
#include "kit/airBox.h"
#include "kit/msgBox.h"

namespace {

// applyPowerSave takes no argument; install() has already saved the new value when it calls this.
void switchPowerSave(bool on) {
    applyPowerSave();
    on ? homeMapLayer::onPowerSaveOpen() : homeMapLayer::onPowerSaveClose();
}

// One store requires a button to change accounts in this window.
bool switchesAccounts() {
    constexpr const char* store = "160136";
    const bool bundled = g_Account->getDownloadChannel() == sdkManager::aggregator;
    const PluginChannel* plugin = bundled ? PluginChannel::getInstance() : nullptr;
    return plugin && plugin->getCurrentChannelId() == store;
}

void askToLogout() {
    g_msgBox->confirm("您将退出当前账号并返回登录界面，是否继续？", [] {
        if (const PluginChannel* plugin = PluginChannel::getInstance()) plugin->logout();
    });
}

// A setting that a tile switches on and off.
struct Switch {
    const char* tile;
    const char* key;
    void (*apply)(bool on);
};
// The table has static storage, so the tap handlers in install() can keep references to its
// entries.
constexpr Switch switches[] = {
    {"Image_6", "sound_music", [](bool on) { on ? g_musicManager->openMusic() : g_musicManager->closeMusic(); }},
    {"Image_7", "sound_sound", [](bool on) { on ? g_musicManager->openEffects() : g_musicManager->closeEffects(); }},
    {"Image_8", "power_save", switchPowerSave},
};

// A hidden switch for devices with little memory. Many touches on the left half of the screen and then as many on the
// right half offer pictures with fewer colours, from the next start on.
class DepthSwitch : public Node {
public:
    DepthSwitch() {
        onTouch({.begin =
                     [this](const stage::Touch& touch) {
                         count(touch.place.x <= g_display->center.x);
                         return stage::Answer::watch;
                     },
                 .watches = true});
    }

private:
    // With a run of 3, three left touches bring the count to 3 and show the first notice, and
    // three right touches bring it to 6 and make the offer. A right touch too early resets the
    // count silently. A left touch after the notice resets it with a message, and that touch
    // doesn't count towards a new run.
    void count(bool left) {
        const int run = versionConfig().depthSwitchTouches;
        if (touches_ < run) {
            touches_ = left ? touches_ + 1 : 0;
            if (touches_ == run) g_airBox->show("left completed");
        } else if (left) {
            touches_ = 0;
            g_airBox->show("change failed");
        } else if (++touches_ == 2 * run) {
            touches_ = 0;
            offer();
        }
    }

    // Cancelling or any answer other than ok counts as no.
    static void ask(const char* question, std::function<void(bool yes)> then) {
        const auto answered = [then = std::move(then)](int event) { then(event == MsgBox::ok); };
        g_msgBox->show(question, {.callback = answered, .cancellable = true});
    }

    // Offers the opposite of the saved state. Going back to full depth clears the dithering flag
    // too. Going to fewer colours saves that choice before the second question, so a no there only
    // turns dithering off.
    static void offer() {
        if (g_saveCache->number("texture4_save") != 0) {
            return ask("will use 8888 ?", [](bool yes) {
                if (!yes) return;
                g_saveCache->set("texture4_save", 0);
                g_saveCache->set("textureFS_save", 0);
            });
        }
        ask("will use 4444 565 ?", [](bool yes) {
            if (!yes) return;
            g_saveCache->set("texture4_save", 1);
            ask("will use floyd steinberg ?", [](bool dither) { g_saveCache->set("textureFS_save", dither ? 1 : 0); });
        });
    }

    int touches_ = 0;
};

class SettingLayer : public BaseLayer {
public:
    SettingLayer() {
        loadUI("setThe_main");
        closeOn("mask");
        for (const Switch& entry : switches) install(entry);

        auto& voice = ui<CheckBox>("CheckBox_1");
        // Only a saved 1 ticks the box, so a setting with another value shows as off.
        voice.setChecked(g_saveCache->number("voice_auto_play") == 1);
        voice.changed.on(life(), [](bool checked) { g_saveCache->set("voice_auto_play", checked ? 1 : 0); });

        actOn("Button_1", [] { g_sceneManager->addNodeForWebView(std::make_shared<NoticeLayer>()); });
        actOn("Button_2", [] { g_sceneManager->addNodeForUI(settingNoticeLayer::create()); });
        actOn("Button_3", [this] { changeServer(); });
        actOn("Button_4", RedeemCodeLayer::open);
        ui("Button_5").setVisible(switchesAccounts());
        actOn("Button_5", askToLogout);
        constexpr int aboveAll = 1000;
        add(std::make_shared<DepthSwitch>(), aboveAll);
    }

private:
    // The "off" picture doubles as the state of the tile. If it is visible at a tap, the setting
    // is off and the tap turns it on: 1 is saved, the picture is hidden and apply(true) runs.
    // Saving comes before apply, so code that reads the setting there sees the new value.
    void install(const Switch& entry) {
        Node& tile = ui(entry.tile);
        Node& off = tile.get("off");
        off.setVisible(g_saveCache->number(entry.key) != 1);
        Bound::actOn(tile.get<Button>("tile"), [&entry, &off] {
            const bool on = off.visible();
            g_saveCache->set(entry.key, on ? 1 : 0);
            off.setVisible(!on);
            entry.apply(on);
        });
    }

    // The choice is for the next login. The game goes on with the present server.
    void changeServer() {
        // An empty list counts as a failed request and opens no window. Otherwise the list moves
        // into the selection window, whose callback here only shows a notice.
        g_Account->requestServerList(bound([](Account::Servers servers) {
            if (servers.empty()) return toast("getServerListFail", Ctp::error);
            openWindow<AreaSelectLayer>([](int) { toast("serverForNextLogin"); }, std::move(servers));
        }));
    }
};

}  // namespace

stage::NodePtr settingLayer::create() { return std::make_shared<SettingLayer>(); }
