/*
 * Plays an animation once and lets its frame events drive a dialogue between two portraits. The
 * panel is built hidden; `talk_1` slides it in and lights the left speaker, `talk_2` passes the
 * word to the right one, and `talk_3` takes the panel away. The end of the film and the skip
 * button both lead to `end`, which switches the scene a single time.
 */
#include "core/display.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "core/sceneManager.h"
#include "game/login/screens.h"
#include "kit/BaseLayer.h"
#include "kit/gameTools.h"
#include "stage/director.h"

namespace {

using namespace stage;

// The opening scene: an army sets out at dusk while two people talk about it.
class CutScene : public BaseLayer {
public:
    CutScene() {
        // The dialogue must exist before the film, whose events use its nodes.
        buildDialogue();
        buildAnimation();
        Node* skip = add(gameTools::LoadVelaUI("skip", gameTools::Place::rightTop), 3);
        regBtnCallback(skip->find("Button_1"), [this](Node&) { end(); });
        director().countNoTimeForNextStep();
    }

private:
    static constexpr Color lit{255, 255, 255}, unlit{162, 162, 162};
    // The scale of a silent portrait, and how long the changes of speaker and the slide-in take.
    static constexpr double small = 0.75, turn = 0.25;

    void buildDialogue() {
        dialogue_ = add(gameTools::LoadVelaUI("dialogue_panel", gameTools::Place::bottomCenter), 2);
        dialogue_->setVisible(false);
        text_ = &dialogue_->get<Node>("Panel_1");
        // Remembers the resting place from the layout, then starts the text 200 lower for the
        // slide-in. With a rest at y 300 it starts at 100.
        textPlace_ = text_->position();
        text_->setPosition(textPlace_.x, textPlace_.y - 200);
        left_ = portrait("Panel_renwu1", 1030115);
        right_ = portrait("Panel_renwu2", 1030143);
    }

    Node* portrait(std::string_view name, int sprite) {
        Node& panel = dialogue_->get<Node>(name);
        // Lets the picture inside follow the panel's tint; the actions in `speak` and `fallSilent`
        // run on the panel only.
        panel.setCascade(true, true);
        auto* picture = panel.make<Image>(resManager::getResPath(sprite));
        picture->setSize(panel.size());
        panel.setScale(small);
        panel.setColor(unlit);
        return &panel;
    }

    void buildAnimation() {
        const auto film = gameTools::LoadVelaAni("anim_cg", [this](Movement movement, const std::string&) {
            // Any report other than the start counts as the end of the film, which is played once.
            // Several such reports do no harm, as `end` ignores repeats.
            if (movement != Movement::start) later(0.2, [this] { end(); });
        });
        film->onFrameEvent([this](Node&, const std::string& event, int, int) { talk(event); },
                           {"talk_1", "talk_2", "talk_3"});
        film->setPosition(g_display->center);
        add(film, 1);
        // Played last, when the listeners for movements and frame events are already in place.
        film->play("dz", Armature::once);
    }

    void talk(const std::string& event) {
        if (event == "talk_1") {
            dialogue_->setVisible(true);
            // The left speaker begins only after 0.25 of movement and 0.2 of delay. `talk_2` must
            // therefore come more than 0.45 after `talk_1`, or the left portrait would light up
            // again over the right one's turn.
            text_->run(sequence({moveTo(turn, textPlace_), delay(0.2), call([this] {
                                     speak(left_);
                                     say("CG_Talk_1");
                                 })}));
        } else if (event == "talk_2") {
            fallSilent(left_);
            speak(right_);
            say("CG_Talk_2");
        } else if (event == "talk_3") {
            // Hides the panel only after the slide, which would otherwise not be seen.
            text_->run(sequence(
                {moveTo(0.2, {textPlace_.x, textPlace_.y - 150}), call([this] { dialogue_->setVisible(false); })}));
        }
    }

    void say(const char* key) { dialogue_->get<Label>("Text_1").setText(g_tr(key)); }
    static void speak(Node* who) { who->run(together({scaleTo(turn, 1), tintTo(turn, lit)})); }
    static void fallSilent(Node* who) { who->run(together({scaleTo(turn, small), tintTo(turn, unlit)})); }

    void end() {
        // The skip button and the delayed call after the film can both arrive here; `exchange`
        // returns the old value, so only the first call changes the scene.
        if (std::exchange(ended_, true)) return;
        g_sceneManager->setScene(sceneMode::clear);
    }

    Node *dialogue_ = nullptr, *text_ = nullptr, *left_ = nullptr, *right_ = nullptr;
    Vec2 textPlace_;
    bool ended_ = false;
};

}  // namespace

NodePtr CGLayer::create() { return std::make_shared<CutScene>(); }
