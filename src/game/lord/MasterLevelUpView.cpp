#include "doors/lord.h"

#include <algorithm>

#include "core/localization.h"
#include "core/sceneManager.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "doors/guide.h"
#include "host/fresh.h"
#include "kit/BaseLayer.h"
#include "kit/DropItemView.h"
#include "kit/gameTools.h"
#include "state/PlayerMode.h"
#include "state/format.h"
#include "state/perPlayer.h"

namespace {

using stage::Armature;

constinit host::Fresh<int> m_open;      // number of open windows: a second level may come while the first is shown
constinit PerPlayer<int> m_celebrated;  // highest level that was shown

// Parts of the main animation that hold the gifts, from left to right.
constexpr const char* giftParts[] = {"Layer5",  "Layer29", "Layer30", "Layer32",
                                     "Layer33", "Layer39", "Layer40", "Layer41"};

int talentPointsAt(int level) {
    const data::Master* row = g_data->master.find(level);
    return row ? row->talent_num : 0;
}

std::span<const data::DropEntry> giftsOf(int level) {
    const data::Master* row = g_data->master.find(level);
    const data::Drop* drop = row ? g_data->drop.find(row->drop) : nullptr;
    if (!drop) return {};
    return std::span(drop->drop_data).first(std::min(drop->drop_data.size(), std::size(giftParts)));
}

// The gifts of the levels between the old and the new one. The window itself shows only those of the new level.
std::vector<data::DropTriple> giftsBetween(int before, int now) {
    std::vector<std::pair<int, int>> drops;
    for (const data::Master& row : g_data->master)
        if (before < row.id && row.id < now && g_data->drop.find(row.drop)) drops.emplace_back(row.drop, 1);
    return data::summedDrops(drops);
}

NodePtr centred(std::shared_ptr<Label> label, Color color) {
    label->setAnchor(0.5, 0.5);
    label->setColor(color);
    return label;
}

// Stops and hides the scene's effects, such as flying coins, until the window closes.
void letEffectsWait(bool wait) {
    Node* effects = g_sceneManager->root(SceneManager::sceneEffect);
    if (!effects) return;
    effects->setTimeScale(wait ? 0 : 1);
    effects->setVisible(!wait);
}

class MasterLevelUpWindow : public BaseLayer {
public:
    MasterLevelUpWindow(const Player& now, const Player& before) : level_(now.level) {
        setZ(1);  // above windows that the same answer opens, such as a task's rewards
        loadUI("zhugong_GradePromotion");
        main_ = play("Effect_ShengJiDongHuaZon", 0);
        main_->onFrameEvent([this](Node&, const std::string& event, int, int) { onFrameEvent(event); });
        main_->onMovement([this](stage::Movement movement, auto&) {
            if (movement != stage::Movement::start) ui("Text_close").setVisible(mayClose_ = true);
        });
        showGifts();
        showGain("Layer9", "Power", "Layer19", now.power - before.power);
        showGain("Layer10", "TalentPoint", "Layer20", talentPointsAt(now.level) - talentPointsAt(before.level));
        closeOn("mask", [this] { leave(); });
    }

private:
    void onEnter() override { letEffectsWait(++*m_open > 0); }
    void onExit() override { letEffectsWait(--*m_open > 0); }

    Armature* play(std::string_view name, int z) {
        Armature* animation = ui("middle").add(gameTools::LoadVelaAni(name), z);
        animation->play("Animation1");
        return animation;
    }

    void showGifts() {
        const auto gifts = giftsOf(level_);
        for (std::size_t i = 0; i < std::size(giftParts); ++i) {
            main_->part(giftParts[i]).setVisible(i < gifts.size());
            if (i >= gifts.size()) continue;
            auto icon = std::make_shared<DropItemView>(gifts[i].type, gifts[i].id, gifts[i].num);
            icon->setCountEnabled(true);
            main_->dress(giftParts[i], std::move(icon));
        }
        if (gifts.empty()) return;
        // Moves the row so that the shown gifts stand in the middle.
        const double left = main_->part(giftParts[0]).position().x,
                     right = main_->part(giftParts[gifts.size() - 1]).position().x;
        Node& row = main_->part("gifts");
        row.setPosition(-(left + right) / 2 * row.scaleX(), row.position().y);
    }

    void showGain(const char* namePart, const char* name, const char* gainPart, long long gain) {
        constexpr double letters = 24;
        constexpr Color light{239, 226, 196}, green{110, 230, 120};
        const std::string more = "+" + gameTools::groupedCount(std::max(0LL, gain));
        main_->dress(namePart, centred(gameTools::createLabelDefaultFont(g_tr(name), letters), light));
        main_->dress(gainPart, centred(gameTools::createLabelDefaultFont(more, letters), green));
    }

    void onFrameEvent(const std::string& event) {
        if (event == "ShengJiTextChuXian") {
            const auto number = std::make_shared<Label>(std::to_string(level_), "lord-level");
            play("Effect_ShengJiDongShengJiText", 1)->dress("Layer2", centred(number, number->color()));
        } else if (event == "ShengJiDongHuaQiuXunHuanChuXian") {
            play("Effect_ShengJiDongHuaQiuXunHuan", -1);
        } else if (event == "ShengJiDongLiuGuangXunHuanChuXian") {
            every(3, [gleam = play("Effect_ShengJiDongLiuGuangXunHuan", 0)] { gleam->play("Animation1"); });
        }
    }

    void leave() {
        if (!mayClose_) return;
        close();
        mainSurfacePlayer::viewChangeShow();
        g_guideManager->execute();
    }

    int level_;
    Armature* main_;
    bool mayClose_ = false;  // true when the animation has shown everything
};

}  // namespace

void MasterLevelUpView::createLayer(const Player& now, const Player& before) {
    // `before` may lack a level. An answer that comes late may also hold an older level for a moment.
    const int from = std::max(before.level, *m_celebrated);
    if (before.level <= 0 || now.level <= from) return;
    *m_celebrated = now.level;
    openWindow<MasterLevelUpWindow>(now, before);
    AwardsToast::show(giftsBetween(from, now.level));
}

bool MasterLevelUpView::getViewIsOpen() { return *m_open > 0; }
