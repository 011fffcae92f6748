/*
 * Builds the update scene and switches it between a progress panel and a pop-up with one or two
 * buttons. The first call that needs a control goes through initUI(), which tries the given
 * layouts, then the packaged one, then the built-in one, and keeps the first that works. The
 * pop-up's actions wait in two members until a button is pressed; a press clears both before it
 * runs the chosen one.
 */
#include "update/UpdateLayer.h"

#include "core/display.h"
#include "host/files.h"
#include "host/signal.h"
#include "stage/director.h"
#include "stage/layout.h"
#include "stage/widgets.h"
#include "stage/window.h"
#include "update/Lang.h"

namespace update {
namespace {

using namespace stage;

constexpr const char *backdrop = "screen/loading.png", *packagedLayout = "layout/resource_update.xml";

// Whether the player can press the button.
bool isInReach(const Button& button) {
    // The middle must lie on the screen, and a hit test there must find the button itself, so a
    // button covered by another node fails.
    const Vec2 middle = button.toWorld({button.width() / 2, button.height() / 2});
    return button.enabled() && Rect{0, 0, designSize.width, designSize.height}.contains(middle) &&
           director().hit(middle) == &button;
}

// Used when no other layout works, so that the next update can still ask its questions.
constexpr const char* plainLayout = R"(<layout><panel name="scale_node" at="center">
    <panel name="Panel_1">
        <label name="Text_1" color="#ffffff" at="bottom" y="110"/>
        <bar name="LoadingBar_1" w="800" h="20" at="bottom" y="80"/>
    </panel>
    <panel name="Panel_2" w="600" h="320" at="center" fill="#40362c">
        <label name="Text_1" color="#ffffff" at="top" y="-24"/>
        <label name="Text_2" color="#ffffff" w="520" h="120" at="center" align="center"/>
        <button name="btn_1" w="200" h="56" at="bottom" x="120" y="24"><label name="Text_3" at="center"/></button>
        <button name="btn_2" w="200" h="56" at="bottom" x="-120" y="24"><label name="Text_5" at="center"/></button>
    </panel>
</panel></layout>)";

}  // namespace

// The controls of a layout. The constructor throws when one is missing.
struct UpdateLayer::Controls {
    explicit Controls(NodePtr layout) : root(std::move(layout)) {}

    // Members are initialized in this order: root has to come before the panels, and each panel
    // before the controls looked up in it.
    NodePtr root;
    Node& content = root->get("scale_node");
    Node& progress = root->get("Panel_1");
    Label& tip = progress.get<Label>("Text_1");
    LoadingBar& bar = progress.get<LoadingBar>("LoadingBar_1");
    Node& popup = root->get("Panel_2");
    Label& title = popup.get<Label>("Text_1");
    Label& message = popup.get<Label>("Text_2");
    Button& ok = popup.get<Button>("btn_1");
    Button& cancel = popup.get<Button>("btn_2");
    Label& okLabel = popup.get<Label>("Text_3");
    Label& cancelLabel = popup.get<Label>("Text_5");
    // The place that the layout gives the button, kept because showPopup() moves it when there is
    // no second button.
    const Vec2 okPlace = ok.position();

    void show(const Node& panel) {
        root->setVisible(true);
        for (Node* each : {&progress, &popup}) each->setVisible(each == &panel);
    }
};

UpdateLayer::UpdateLayer(std::vector<std::filesystem::path> layouts) : layouts_(std::move(layouts)) {
    if (host::files::exists(backdrop))
        add(buildLayout(std::string(R"(<layout><image w="1280" h="720" stretch="yes" path=")") + backdrop +
                        R"("/></layout>)"));
}

UpdateLayer::Controls& UpdateLayer::initUI() {
    if (controls_) return *controls_;
    for (const auto& file : layouts_)
        if (!controls_) tryLayout(host::files::readFile(file));
    if (!controls_) tryLayout(host::files::read(packagedLayout));
    // This last layout skips the test in tryLayout(), so it must contain every control that
    // Controls looks up.
    if (!controls_) use(plainLayout);
    Controls& ui = *controls_;
    // tryLayout() leaves the pop-up showing after its test.
    ui.root->setVisible(false);
    ui.title.setText(lang().resUpdateTitle);
    ui.okLabel.setText(lang().msgBox_ok);
    ui.cancelLabel.setText(lang().msgBox_cancle);
    // Two fingers can press both buttons at once: only the first press counts.
    const auto answer = [this](Action chosen) {
        // Cleared before the call, because the action may open another pop-up and set new
        // callbacks. The chosen action survives as it was passed by value.
        callback_yes = callback_no = {};
        if (chosen) chosen();
    };
    ui.ok.onClick([=, this](Button&) { answer(callback_yes); });
    ui.cancel.onClick([=, this](Button&) { answer(callback_no); });
    return ui;
}

void UpdateLayer::use(const std::string& layout) {
    // If a control is missing, this throws before controls_ is set or anything is added to the
    // scene, so the next layout can be tried.
    controls_ = std::make_shared<Controls>(buildLayout(layout));
    add(controls_->root);
    controls_->content.setScale(Display().scale);
}

// Shows a layout, unless a control is missing or a button can't be reached.
void UpdateLayer::tryLayout(const std::optional<std::string>& layout) {
    if (!layout || !host::guarded("update layout", [&] { use(*layout); })) return;
    // The buttons are tested with the pop-up showing, as the player would meet them.
    controls_->show(controls_->popup);
    if (isInReach(controls_->ok) && isInReach(controls_->cancel)) return;
    host::warn("the update scene does without a layout whose buttons are out of reach");
    // The scene holds the root too, so it has to be removed there before the controls are dropped.
    controls_->root->remove();
    controls_.reset();
}

void UpdateLayer::updateLoading(double percent) {
    Controls& ui = initUI();
    ui.show(ui.progress);
    ui.tip.setText(lang().updating);
    ui.bar.setPercent(percent);
}

void UpdateLayer::showPopup(std::string_view text, Action yes, Action no) {
    Controls& ui = initUI();
    ui.show(ui.popup);
    ui.message.setText(text);
    ui.cancel.setVisible(no != nullptr);
    // A single button goes midway between the two places. In plainLayout the offsets 120 and -120
    // give 0, the centre.
    ui.ok.setPosition(no ? ui.okPlace : (ui.okPlace + ui.cancel.position()) * 0.5);
    callback_yes = std::move(yes);
    callback_no = std::move(no);
}

void UpdateLayer::hideUI() {
    // Doesn't build a layout just to hide it.
    if (controls_) controls_->root->setVisible(false);
}

// Stays in force through later updateLoading() calls, which switch whole panels and not the label.
void UpdateLayer::setTipStrVisible(bool visible) { initUI().tip.setVisible(visible); }

// Lasts until the next updateLoading(), which writes its own text.
void UpdateLayer::setTipStr(std::string_view text) { initUI().tip.setText(text); }

}  // namespace update
