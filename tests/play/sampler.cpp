/*
 * Loads the sampler layout and connects its controls to handlers and made-up data, so that each
 * reacts or moves without a game behind it. The helpers look up their nodes by name, so those
 * names have to exist in the layout with the expected class. Handlers keep plain pointers or
 * references to nodes of the tree and hold no state outside it.
 */
#include "tests/play/sampler.h"

#include <cmath>

#include "stage/director.h"
#include "stage/layout.h"
#include "stage/theme.h"
#include "stage/widgets.h"
#include "state/format.h"

namespace {

using namespace stage;

constexpr const char* pictures[] = {"soldier/head/10008.png", "soldier/head/10007.png", "soldier/head/10019.png",
                                    "soldier/head/10015.png", "soldier/head/20010.png"};
constexpr const char* names[] = {"长枪兵", "重盾兵", "虎贲卫", "剑士", "铁骑"};

void openWindow(Node& above, std::string_view layout) {
    Node* window = above.add(loadLayout(layout), 1);
    if (Node* resources = window->child("resources")) resources->remove();  // the sampler shows its own
    // A layout may lack some of these buttons; the cast of a null pointer gives null and the name
    // is skipped.
    for (const char* name : {"btn_close", "btn_ok", "btn_cancel"})
        if (auto* button = dynamic_cast<Button*>(window->find(name)))
            button->onClick([window](Button&) { window->remove(); });
}

// After a click on tab 2, tab_2 is disabled and page_2 visible, while tab_1 is enabled and page_1
// hidden. Until the first click the layout decides the state.
void wireTabs(Node& root) {
    for (const int chosen : {1, 2})
        root.get<Button>("tab_" + std::to_string(chosen)).onClick([&root, chosen](Button&) {
            for (const int tab : {1, 2}) {
                root.get<Button>("tab_" + std::to_string(tab)).setEnabled(tab != chosen);
                root.get("page_" + std::to_string(tab)).setVisible(tab == chosen);
            }
        });
}

void wireAmount(Node& root) {
    auto& slider = root.get<Slider>("amount");
    auto& count = root.get<Label>("count");
    slider.setMaximum(1000);
    slider.setValue(600);
    auto show = [&slider, &count] {
        // The maximum is written out here as text, so it has to change together with setMaximum.
        count.setText(gameTools::groupedCount(std::llround(slider.value())) + " / 1,000");
    };
    // Makes the click handler for one step. It copies `show`, which would otherwise be gone when
    // this function returns, and calls it itself, so the count is right whether or not setValue
    // announces a change.
    auto add = [&slider, show](int step) {
        return [&slider, show, step](Button&) {
            slider.setValue(slider.value() + step);
            show();
        };
    };
    root.get<Button>("minus").onClick(add(-1));
    root.get<Button>("plus").onClick(add(+1));
    slider.changed.on(show);
    // The value was set before the handler was connected, so the first text, "600 / 1,000", has to
    // be written by hand.
    show();
}

void runBars(Node& root) {
    root.eachFrame([&root](double) {
        const double time = director().time();
        // The sine keeps each bar between 4 and 96 percent, with a period of about 9 seconds. The
        // term with `i` shifts the bars against each other.
        for (int i = 1; i <= 5; ++i)
            root.get<LoadingBar>("bar_" + std::to_string(i)).setPercent(50 + 46 * std::sin(time * 0.7 + i * 0.9));
        root.get<LoadingBar>("timer").setPercent(std::fmod(time, 60) / 60 * 100);
        // Counts from 59 down to 0 and starts again. At time 75, fmod gives 15: the timer bar
        // stands at 25 percent and the label reads 00:00:44.
        const int left = 59 - static_cast<int>(std::fmod(time, 60));
        root.get<Label>("time").setText("00:00:" + std::string(left < 10 ? "0" : "") + std::to_string(left));
    });
}

void writeNews(Node& root) {
    const TextStyle body = theme::text("body");
    // Both start as copies of the body style, so only their colour differs from the surrounding
    // text.
    TextStyle name = body, loss = body;
    name.color = theme::color("indigo");
    loss.color = theme::color("red");
    root.get<RichText>("news").setParts({
        {.text = "廉颇", .style = name},
        {.text = "率", .style = body},
        RichPart::picture("soldier/head/20010.png", {24, 24}),
        {.text = "铁骑出函谷关，与", .style = body},
        {.text = "白起", .style = name},
        {.text = "战于长平，", .style = body},
        {.text = "损兵 1,200", .style = loss},
        {.text = "。", .style = body},
    });
}

void showQualities(Node& root) {
    auto& row = root.get<Panel>("qualities");
    for (int quality = 1; quality <= 6; ++quality) {
        const Color color = theme::color("quality-" + std::to_string(quality));
        auto* tile = row.make<Panel>(Size{48, 48});
        tile->setSkin(
            {.box = Box{.top = color, .bottom = color, .radius = 6, .inset = 3, .insetColor = {255, 255, 255, 128}}});
        Label* number = tile->make<Label>(std::to_string(quality), "on-primary");
        number->setAnchor(0.5, 0.5);
        number->setPosition(24, 24);
    }
    // Places the tiles side by side, so it has to follow the loop that adds them.
    row.arrange();
}

void fillLists(Node& root) {
    auto& list = root.get<ListView>("list");
    // Picture and name share the index i % 5, so they stay paired. The counts fall from 1200 in
    // the first row to 420 in the last.
    list.fill(40, [](int i) {
        NodePtr row = loadLayout("sampler_row");
        row->get<Image>("icon").setPath(pictures[i % 5]);
        row->get<Label>("title").setText(names[i % 5]);
        row->get<Label>("detail").setText("第 " + std::to_string(i + 1) + " 队，拥有 " +
                                          gameTools::groupedCount(1200 - i * 20));
        // One row in five shows the disabled look of the button, beginning with the third.
        row->get<Button>("go").setEnabled(i % 5 != 2);
        return row;
    });
    list.selected.on([&list](int chosen) {
        // Sets the box of each row again, which also clears the earlier choice. The cast to a
        // reference throws unless the root of sampler_row is a Panel.
        for (int i = 0; i < list.count(); ++i)
            dynamic_cast<Panel&>(*list.row(i)).setBox(i == chosen ? "card-selected" : "row");
    });

    auto& strip = root.get<ListView>("strip");
    for (int i = 0; i < 12; ++i) {
        auto* icon = strip.append(std::make_shared<Image>(pictures[i % 5]));
        icon->setSize({64, 64});
    }
    strip.arrange();
}

}  // namespace

NodePtr sampler() {
    NodePtr root = loadLayout("sampler");
    // The handler takes a plain pointer, because a shared one would let the root own itself
    // through its button and never be freed.
    root->get<Button>("btn_barracks").onClick([node = root.get()](Button&) { openWindow(*node, "barracks_sample"); });
    root->get<Button>("btn_popup").onClick([node = root.get()](Button&) { openWindow(*node, "sampler_popup"); });
    wireTabs(*root);
    wireAmount(*root);
    runBars(*root);
    writeNews(*root);
    showQualities(*root);
    fillLists(*root);
    return root;
}
