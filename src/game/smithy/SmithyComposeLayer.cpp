// The page on which four materials of a level become one of the next.
#include <numbers>

#include "core/Consts.h"
#include "core/autoCallback.h"
#include "core/localization.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "doors/items.h"
#include "game/smithy/forgePages.h"
#include "kit/CountControls.h"
#include "kit/airBox.h"
#include "kit/icons.h"
#include "kit/playOn.h"
#include "state/BagMode.h"
#include "state/format.h"

namespace {

using Consts::DropType::Props;

// The bag counts in `long long`; the clamp keeps the number within an int, so 3,000,000,000 counts
// as 1,000,000,000.
int owned(int item) { return static_cast<int>(std::clamp(g_BagMode->findItemNumberById(item), 0LL, 1'000'000'000LL)); }

// Asks how many times to compose. It opens only if at least two are possible, which `choose` needs
// for its range from 1 to `most_`.
class SmithyBatchCompose : public BaseLayer {
public:
    SmithyBatchCompose(int item, int most, std::function<void(int count)> compose) : most_(most) {
        loadUI("Smithrecast_BatchCompose");
        closeOn("mask");
        setText("name", showIcon(ui("icon"), {Props, item, 1}, {.count = false})->getName());
        controls_.bind(*this, [this](int wanted) { choose(wanted); });
        actOn("btn_batch", [this, compose = std::move(compose)] {
            // Reads the field itself, as its text may not have gone through `choose` yet. With a
            // limit of 12, a typed 500 gives 12; text without a number gives 0, which `send`
            // refuses with a toast.
            const auto typed = data::toInteger(ui<EditBox>("TextField_1").text()).value_or(0);
            close();
            compose(static_cast<int>(std::clamp<std::int64_t>(typed, 0, most_)));
        });
        whenCaughtUp([this] { close(); });  // its limit may be out of date
        choose(1);
    }

private:
    void choose(int count) { controls_.show(std::clamp(count, 1, most_), most_); }

    const int most_;
    CountControls controls_;
};

// Control runs from `show`, which builds the series of an item, through `choose`, which sets the
// target, to `showConsumedMats`, which lays out the recipe and works out `most_`. After composing,
// `show` runs again with the same target, so the counts come from the bag and aren't adjusted by
// hand.
class SmithyComposeLayer : public BaseWidget {
public:
    explicit SmithyComposeLayer(int target) {
        LoadUI("Smithrecast_Synthesis");
        playOn(ui("plate"), "TieJiangPuHeCheng_DiGuang");
        actOn("target", [this] {
            g_BagMode->NotificationClose();
            BagView::pickMaterial(bound([this](int item) { show(item); }));
        });
        actOn("btn_compose", [this] { onCompose(); });
        // The materials may be used up although the answer was lost.
        whenCaughtUp([this] { choose(target_); });
        show(target);
    }

private:
    static constexpr int frames = 4;
    Node& frame(int index) const { return ui("material_" + std::to_string(index + 1)); }

    // Shows the series of an item and its recipe. The lowest level can't be made: the next one is chosen instead.
    void show(int item) {
        const data::Item* row = g_data->item.find(item);
        // An unknown item, such as 0 when the page opens without one, gives an empty series and a
        // page without a recipe.
        series_ = row ? data::seriesOf(*row) : std::vector<const data::Item*>();
        auto& list = ui<ListView>("series");
        list.clear();
        icons_.clear();
        for (std::size_t i = 0; i < series_.size(); ++i) {
            Node& line = *list.append(stage::loadLayout("Smithrecast_Synthesis01"));
            icons_.push_back(showIcon(line.get("icon"), {Props, series_[i]->id, 0}, {.tip = false}));
            line.get<Label>("name").setText(g_tr(series_[i]->item_name));
            actOn(
                line, [this, i] { tapRow(i); }, Taps::silent);
        }
        // Finds the first item above level 1. If the series has none, the item itself is chosen.
        const auto made = std::ranges::find_if(series_, [](const data::Item* one) { return one->item_level_id > 1; });
        choose(row && row->item_level_id <= 1 && made != series_.end() ? (*made)->id : item);
    }

    void tapRow(std::size_t index) {
        if (series_[index]->item_level_id == 1) {
            toast("cannot_combine_low_mat");
            // Goes on to the next item of the series; if there is none, the choice stays as it
            // was.
            ++index;
        }
        if (index < series_.size()) choose(series_[index]->id);
    }

    void choose(int target) {
        target_ = target;
        for (int i = 0; const data::Item* item : series_) {
            // `icons_`, the rows of the list and `series_` share their index, which moves on in
            // the next line.
            icons_[i]->setCount(gameTools::groupedCount(owned(item->id)));
            ui<ListView>("series").row(i++)->get("highlight").setVisible(item->id == target && item->item_level_id > 1);
        }
        showConsumedMats();
    }

    void showConsumedMats() {
        // The limit is worked out anew below, so the button may work again. This also frees it
        // when another target is chosen during the animation.
        composing_ = false;
        // Stays 0 if the target has no recipe, which makes `onCompose` refuse.
        most_ = 0;
        for (const char* holder : {"effects", "burst", "made"}) ui(holder).removeChildren();
        for (int i = 0; i < frames; ++i) frame(i).removeChildren();
        const data::Item_Combine* recipe = g_data->item_combine.find(target_);
        if (!recipe || recipe->consume.empty()) return;
        showIcon(ui("made"), {Props, target_, recipe->count}, {.tip = false});
        const data::DropTriple& need = recipe->consume.front();
        // Lays out one icon per piece needed, but no more than are owned or than there are frames:
        // with 4 needed and 3 owned, three frames are filled.
        const int laid = std::min({need.num, owned(need.id), frames});
        for (int i = 0; i < laid; ++i) showIcon(frame(i), need, {.count = false});
        most_ = data::composeLimit(*recipe, owned(need.id));
        if (most_ > 0) playComposingAnim(laid);
    }

    void playComposingAnim(int laid) {
        Node& effects = ui("effects");
        const Vec2 centre = playOn(effects, "TieJiangPuHeCheng_Center").position();
        for (int i = 0; i < laid; ++i) {
            // Both points are in the coordinates of `effects`, so their difference leads from the
            // centre to the frame; the line is put halfway along it.
            const Vec2 way = middleOf(frame(i), effects) - centre;
            Node& line = playOn(effects, "TieJiangPuHeCheng_TongYongLianXian");
            line.setPosition(centre + way * 0.5);
            // Turns radians into degrees and flips the sign, as `atan2` counts anticlockwise: a
            // way straight up gives 90 and is set as -90.
            line.setRotation(-std::atan2(way.y, way.x) * 180 / std::numbers::pi);
        }
    }

    static Vec2 middleOf(const Node& node, const Node& seenFrom) {
        return seenFrom.toNode(node.toWorld({node.width() / 2, node.height() / 2}));
    }

    void onCompose() {
        if (composing_) return;
        if (!target_) return toast("pls_select_equip4");
        if (most_ < 1) return toast("no_enough_material");
        // With a single possible composition there is nothing to ask, so the batch window is
        // skipped.
        if (most_ == 1) return send(1);
        openWindow<SmithyBatchCompose>(target_, most_, bound([this](int count) { send(count); }));
    }

    void send(int count) {
        if (count <= 0) return toast("wrongNum");
        if (!g_vhHttp->ask("Smithy/materialCombine", {{"itemId", target_}, {"num", count}})) return;
        // Blocks the button while the old `most_` is still on display; `showConsumedMats` lifts
        // the block.
        composing_ = true;
        forge::setDataIsDurty();
        // A recipe may yield several at once: composing 3 times with a `count` of 2 announces 6.
        playComposeFinishAnim({Props, target_, g_data->item_combine.find(target_)->count * count});
    }

    void playComposeFinishAnim(const data::DropTriple& made) {
        using namespace stage;
        constexpr double flight = 0.4;
        for (int i = 0; i < frames; ++i)
            for (const NodePtr& icon : frame(i).children())
                icon->run(sequence({together({moveTo(flight, middleOf(ui("target"), frame(i))), rotateBy(flight, 100),
                                              scaleTo(flight, 0.4)}),
                                    removeSelf()}));
        // Has a node of its own, so that choosing another target ends the animation.
        Node* burst = ui("burst").make<Node>();
        // Waits until the materials have arrived, plays the burst and only then shows the new
        // counts.
        burst->later(flight, [this, burst] {
            playOnce(*burst, "TieJiangPuHeCheng_BaoFa", forge::clip, [this] { show(target_); });
        });
        // This toast is shown also after the window has closed.
        g_autoCallback->addVelaList([made] { AwardsToast::show({made}); }, flight);
    }

    int target_ = 0, most_ = 0;
    std::vector<const data::Item*> series_;
    std::vector<DropItemView*> icons_;  // one for each item of the series
    bool composing_ = false;
};

}  // namespace

NodePtr forge::composePage(const Para& para) { return std::make_shared<SmithyComposeLayer>(para.id); }
