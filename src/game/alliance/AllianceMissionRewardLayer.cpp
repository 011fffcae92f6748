/*
 * Fetches the gifts that can still be handed out and, if some are left, opens a window with a row
 * per item. A row's button leads through the member picker to a request that gives the item away.
 * That reply and the one to the fetch after a catch-up both end in take(), which rewrites gifts_
 * and draws the rows anew.
 */
#include "game/alliance/AllianceMissionRewardLayer.h"

#include "core/Consts.h"
#include "game/alliance/AlliancePlayerManageLayer.h"
#include "game/alliance/allianceParts.h"
#include "kit/icons.h"

namespace {

using GiftList = std::map<int, int>;  // remaining number by item

class Gifts : public alliance::Window {
public:
    explicit Gifts(GiftList gifts) : Window("alliance_manager_send_reward"), gifts_(std::move(gifts)) {
        updateView();
        whenCaughtUp([this] {
            post(
                "guild/getGuildGiftInfo", Json::object(), [this](const Reply& reply) { take(reply); }, Busy::quiet);
        });
    }

private:
    void updateView() {
        ListView& list = ui<ListView>("ListView_1");
        list.clear();
        for (const auto& [item, count] : gifts_) {
            Node& row = *list.append(stage::loadLayout("alliance_manager_send_reward_list1"));
            const DropItemView* icon = showIcon(row.get("icon"), {Consts::DropType::Props, item, count});
            row.get<Label>("name").setText(icon->getName());
            row.get<Label>("left").setText(g_tr("guildGiftLeft", {{"count", count}}));
            row.get<Button>("btn_give").setEnabled(count > 0);
            actOn(row.get("btn_give"), [this, item = item] {
                AlliancePlayerManageLayer::pick(
                    bound([this, item](const GuildMember& to) { give(item, to.player_id); }));
            });
        }
    }

    void take(const Reply& reply) {
        // A failed reply or one without the list must stop here, or the zeroing below would mark
        // all kinds as used up.
        if (!reply || !reply.data.has("giftList")) return;
        // A kind that is missing from the list is used up.
        for (auto& gift : gifts_) gift.second = 0;
        // With {7: 2, 9: 1} held and {7: 1} in the reply, item 7 goes to 1, while 9 keeps its row
        // at 0 with the button disabled.
        for (const auto& [kind, count] : reply.data["giftList"].as<GiftList>()) gifts_[kind] = count;
        updateView();
    }

    void give(int item, long long player) {
        post(
            "guild/distributeGift", {{"targetPlayerId", player}, {"giftId", item}},
            [this](const Reply& reply) { take(reply); }, Busy::yes);
    }

    GiftList gifts_;
};

}  // namespace

void AllianceMissionRewardLayer::show(std::function<void(bool)> told) {
    const auto answered = [told = std::move(told)](const Reply& reply) {
        // After a failed request no window opens and told isn't called, so a caller can't wait for
        // it.
        if (!reply) return;
        GiftList gifts = reply.data["giftList"].as<GiftList>();
        const bool someLeft = std::ranges::any_of(gifts, [](const auto& gift) { return gift.second > 0; });
        if (someLeft) openWindow<Gifts>(std::move(gifts));
        if (told) told(someLeft);
    };
    g_vhHttp->post("guild/getGuildGiftInfo", Json::object(), answered, Busy::yes);
}
