/*
 * Scrolls announcements across a band at the bottom of the screen, one at a time. receive() queues
 * each text that could be formatted, and goRound() takes the oldest, moves it to the left and
 * calls itself again when the move ends. running_ keeps a second text from starting meanwhile, and
 * the band is hidden as soon as the queue is empty.
 */
#include <deque>

#include "core/Consts.h"
#include "core/display.h"
#include "doors/frame.h"
#include "game/frame/overlay.h"
#include "kit/OverlayPart.h"
#include "kit/announcements.h"
#include "kit/richText.h"

namespace {

// Announcements that run across the bottom of the screen, one after the other.
class Announcements : public OverlayPart<Announcements> {
public:
    Announcements() : OverlayPart("zhuchengjiemian_05", gameTools::Place::bottomCenter) {
        listen(Consts::CustomEvent::MerryGoRound, [this](const Value& push) { receive(push["data"]); });
    }

    void viewChangeShow() override { setVisible(mapIs({m_MapEnum::home, m_MapEnum::world})); }

private:
    static constexpr std::size_t most = 30;
    static constexpr double pace = 150;  // points a second

    void receive(const Value& announcement) {
        auto text = foramtStr(announcement);
        // At most 30 texts wait, and later ones are dropped. The text on the screen has already
        // left the queue and does not count.
        if (text && waiting_.size() < most) waiting_.push_back(std::move(*text));
        if (!running_) goRound();
    }

    void goRound() {
        // Becomes false on an empty queue, which lets the next receive() start the round again.
        running_ = !waiting_.empty();
        ui("band").setVisible(running_);
        if (!running_) return;
        const std::string text = std::move(waiting_.front());
        waiting_.pop_front();

        Node& panel = ui("Panel_2");
        auto* label = panel.add(gameTools::createLabelDefaultFont(text, 25));
        label->setAnchor(0, 0.5);
        label->setPosition(g_display->width, panel.height() / 2 - 3);
        const double width = label->textSize().width;
        Node* runs = gameTools::createRichText(*label, text, Color{255, 240, 205});

        using namespace stage;
        // A longer text gets more time, which keeps the pace even: a panel of 1000 and a text of
        // 500 give 1500 / 150 = 10 seconds.
        runs->run(sequence({moveTo((panel.width() + width) / pace, {-width, runs->position().y}), call([=, this] {
                                label->remove();
                                runs->remove();
                                goRound();
                            })}));
    }

    std::deque<std::string> waiting_;
    bool running_ = false;
};

}  // namespace

NodePtr mainSurfaceMerryGoRound::create() { return Announcements::create(); }
void mainSurfaceMerryGoRound::viewChangeShow() { Announcements::reshow(); }
