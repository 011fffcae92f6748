/*
 * Shows the eight slots of the message board and opens a post for reading, writing or deleting.
 * Board fills its panels from g_allianceCommentData, and a tap opens the reading window for a
 * written slot or the writing window for an empty one. The leader can also hold a panel and drag
 * it onto another to swap the two posts. Edits, deletions and swaps go through changeComment and
 * swapComment with the update_time of the copy at hand, and Board and the reading window redraw
 * when the data signals a change.
 */
#include "game/alliance/AllianceCommentLayer.h"

#include "core/clock.h"
#include "doors/mapwindows.h"
#include "game/alliance/allianceParts.h"
#include "kit/playerIcon.h"
#include "stage/text.h"
#include "stage/widgets/text_area.h"
#include "state/AllianceCommentData.h"

namespace {

using namespace alliance;

// Cuts by letters and not by bytes, so a letter of several bytes is never split. A post of 60
// letters yields its first 45 and three dots, with line breaks turned into spaces.
std::string previewOf(const std::string& content) {
    constexpr std::size_t shown = 45;
    std::u32string letters = stage::decode(content);
    std::ranges::replace(letters, U'\n', U' ');
    return letters.size() < shown ? stage::encode(letters) : stage::encode(letters.substr(0, shown)) + "...";
}

std::string timeOf(const BoardEntry& entry) {
    // A time of 0 leaves the label blank instead of showing the epoch.
    if (entry.update_time == 0) return "";
    const Clock::Fields at = g_clock->utcFields(entry.update_time);
    return localization::fill("%d/%d/%d  %02d:%02d:%02d", {at.year, at.month, at.day, at.hour, at.minute, at.second});
}

// Writes a post into a slot.
class AllianceCommentInputLayer : public Window {
public:
    explicit AllianceCommentInputLayer(BoardEntry entry)
        : Window("MessageBoard_alliance_write", Closing::silent), entry_(std::move(entry)) {
        ui<EditBox>("edit_title").setText(entry_.title);
        ui<stage::TextArea>("edit_content").setText(entry_.content);
        actOn("btn_send", [this] { send(); });
    }

private:
    // Checks the title before the content and stops at the first failure, so one toast appears at
    // a time. Empty texts must be refused here, because an empty title and content is how the
    // reading window asks for a deletion.
    void send() {
        const std::string title = typedIn(*this, "edit_title");
        const std::string content = stage::trimmed(ui<stage::TextArea>("edit_content").text());
        if (title.empty()) return toast("allianceCommentTitleStrEmpty");
        if (lettersOf(title) > 15) return toast("allianceCommentTitleStrTooLong");
        if (content.empty()) return toast("allianceCommentContentStrEmpty");
        if (lettersOf(content) > 800) return toast("allianceCommentContentStrTooLong");
        // An unchanged post closes the window without any call. When changeComment returns false
        // the window stays open, so the typed text isn't lost.
        const bool same = title == entry_.title && content == entry_.content;
        if (same || g_allianceCommentData->changeComment(entry_.order_id, title, content, entry_.update_time)) close();
    }

    // The post as it was when the window opened. Later changes of the data don't reach it, so
    // update_time still belongs to the text the writer started from.
    BoardEntry entry_;
};

// Shows the whole post of one slot.
class AllianceCommentContentLayer : public Window {
public:
    explicit AllianceCommentContentLayer(int slot) : Window("MessageBoard_panel1", Closing::silent), slot_(slot) {
        ui("btn_edit").setVisible(rank() == leader);
        ui("btn_delete").setVisible(rank() == leader);
        // entry_ is read at the press, so the writer starts from what updateView stored last.
        actOn("btn_edit", [this] { openWindow<AllianceCommentInputLayer>(entry_); });
        actOn("btn_author", [this] { mapPlayerInfoView::open(entry_.player_id); });
        actOn("btn_delete", [this] {
            g_msgBox->confirm(g_tr("allianceCommentDelTip"), bound([this] {
                                  if (g_allianceCommentData->changeComment(slot_, "", "", entry_.update_time)) close();
                              }));
        });
        g_allianceCommentData->changed.on(life(), [this](auto&, auto&) {
            updateView();
            if (!AllianceCommentData::isVaildData(entry_)) close();  // the post was deleted
        });
        updateView();
    }

private:
    void updateView() {
        // The copy must be renewed before the changed listener tests it: that test is what closes
        // the window after a deletion.
        entry_ = g_allianceCommentData->getCommentDataByOrderId(slot_);
        setText("heading", entry_.title);
        setText("nick", entry_.nick);
        setText("time", timeOf(entry_));
        setText("text", entry_.content);
        ui<ListView>("ListView_1").arrange();
        loadPlayerIcon(ui("avatar"), std::max(entry_.avatar_id, 1));
        ui("btn_author").setVisible(entry_.player_id != 0);
    }

    int slot_;
    BoardEntry entry_;
};

// A touch goes through press, drag and lift. held_ is set from press to lift, armed_ once a leader
// has held long enough, copy_ from the first move after that until the drop, and flying_ while the
// panels move. New presses are swallowed as long as held_ or flying_ is set.
class Board : public Window {
public:
    Board() : Window("MessageBoard_panel", Closing::silent) {
        for (int i = 0; i < slots; ++i) {
            // slots_ has a fixed size, so the touch handlers can keep a reference to its element.
            Slot& slot = slots_[i];
            slot.panel = &ui("slot_" + std::to_string(i + 1));
            slot.panel->onTouch({.begin = [this, &slot](const stage::Touch& touch) { return press(slot, touch); },
                                 .move = [this](const stage::Touch& touch) { drag(touch.place); },
                                 .end = [this](const stage::Touch&) { lift(true); },
                                 .cancel = [this](const stage::Touch&) { lift(false); }});
        }
        updateView();
        g_allianceCommentData->changed.on(life(), [this](auto&, auto&) { updateView(); });
    }

private:
    static constexpr int slots = 8;
    static constexpr double longPress = 0.5, flight = 0.25;
    struct Slot {
        Node* panel;
        BoardEntry entry;
    };

    // The leader sees every slot. For other members the posts move up.
    void updateView() {
        // Panel and order part ways here: with posts in orders 2 and 5, a common member sees them
        // in panels 1 and 2. Take the order from entry.order_id, not from the index of the panel.
        std::vector<BoardEntry> shown;
        for (int order = 1; order <= slots; ++order) {
            BoardEntry entry = g_allianceCommentData->getCommentDataByOrderId(order);
            if (rank() == leader || AllianceCommentData::isVaildData(entry)) shown.push_back(std::move(entry));
        }
        for (int i = 0; i < slots; ++i) {
            Node& panel = *slots_[i].panel;
            panel.setVisible(i < std::ssize(shown));
            if (!panel.visible()) continue;
            const BoardEntry& entry = slots_[i].entry = shown[i];
            panel.get("post").setVisible(AllianceCommentData::isVaildData(entry));
            panel.get("empty").setVisible(!AllianceCommentData::isVaildData(entry));
            panel.get("new").setVisible(g_allianceCommentData->isNew(entry));
            panel.get<Label>("heading").setText(entry.title);
            panel.get<Label>("nick").setText(entry.nick);
            panel.get<Label>("preview").setText(previewOf(entry.content));
        }
    }

    stage::Answer press(Slot& slot, const stage::Touch& touch) {
        if (!slot.panel->contains(touch.place)) return stage::Answer::refuse;
        if (held_ || flying_) return stage::Answer::swallow;
        held_ = &slot;
        // Only the leader's hold is timed, so for other members armed_ stays false and a move
        // never picks a panel up.
        if (rank() == leader) arming_ = later(longPress, [this] { armed_ = true; });
        return stage::Answer::claim;
    }

    void pickUp() {
        copy_ = held_->panel->parent()->add(held_->panel->clone(), 1);
        copy_->setName("dragged");
        // The panel is left undrawn instead of invisible, because updateView sets the visibility
        // and would bring it back if the data changed during the drag.
        held_->panel->setDrawn(false);
    }

    void drag(Vec2 finger) {
        finger_ = finger;
        // Being armed isn't enough: the copy is made at the first move after the half second, and
        // made once.
        if (armed_ && !copy_) pickUp();
        if (copy_)
            stage::putCorner(*copy_, copy_->parent()->toNode(finger) - Vec2{copy_->width() / 2, copy_->height() / 2});
    }

    // Ends the gesture, and clears its state first so that the next press starts afresh. A short
    // tap opens the post. A long hold without a move opens nothing, and a cancelled touch neither
    // opens nor swaps.
    void lift(bool meant) {
        stop(arming_);
        Slot* from = std::exchange(held_, nullptr);
        const bool armed = std::exchange(armed_, false);
        if (!from) return;
        if (!copy_) return meant && !armed ? open(from->entry) : void();
        const auto hit =
            std::ranges::find_if(slots_, [this](const Slot& slot) { return slot.panel->contains(finger_); });
        // A finger outside the slots, or a cancelled touch, sends the copy back to its own panel.
        drop(*from, meant && hit != slots_.end() ? *hit : *from);
    }

    // The copy flies to the target while the target's panel flies to the gap. That panel is then
    // put back where it belongs, since panels keep their places and only the posts trade orders.
    void drop(Slot& from, Slot& to) {
        const Vec2 target = to.panel->position();
        flying_ = true;
        std::exchange(copy_, nullptr)->run(stage::sequence({stage::moveTo(flight, target), stage::removeSelf()}));
        to.panel->run(stage::sequence({stage::moveTo(flight, from.panel->position()), stage::place(target),
                                       stage::call([this, &from, dragged = from.entry, other = to.entry] {
                                           // The entries were copied when the drop began, so a
                                           // redraw during the flight can't change which two posts
                                           // are swapped.
                                           from.panel->setDrawn(true);
                                           flying_ = false;
                                           g_allianceCommentData->swapComment(other.order_id, dragged.order_id,
                                                                              other.update_time, dragged.update_time);
                                       })}));
    }

    static void open(const BoardEntry& entry) {
        if (AllianceCommentData::isVaildData(entry))
            openWindow<AllianceCommentContentLayer>(entry.order_id);
        else
            openWindow<AllianceCommentInputLayer>(entry);
    }

    std::array<Slot, slots> slots_{};
    Slot* held_ = nullptr;
    Node* copy_ = nullptr;  // copy of the held panel, under the finger
    Vec2 finger_;
    int arming_ = 0;
    bool armed_ = false;  // whether it was held long enough to be dragged
    bool flying_ = false;
};

}  // namespace

void AllianceCommentLayer::open() { openWindow<Board>(); }
