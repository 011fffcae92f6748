/*
 * Opens a dialogue window, reads its text while the letters appear, and checks that the first tap
 * completes the text and the second closes the window and calls back.
 */
#include "core/sceneManager.h"
#include "doors/guide.h"
#include "game/guide/DialogueLayer.h"
#include "kit/gameTools.h"
#include "tests/play/play.h"

namespace tutorial_dialogue_test {

std::size_t windows() { return g_sceneManager->root(SceneManager::ui)->children().size(); }

TEST(Dialogue, AppearsLetterByLetterAndClosesAtTheSecondTap) {
    Play play;
    bool called = false;
    auto* speech = openWindow<DialogueLayer>(
        "甲乙|<#200,50,50#>丙丁|戊", [&] { called = true; }, DialogueLayer::Options{});
    // Joins the parts of the MarkupText nodes present so far and skips other nodes. The colour tag
    // and the | marks don't turn up in the result. It reads through speech, so it must not be
    // called once the window has closed.
    const auto written = [&] {
        std::string text;
        for (const NodePtr& node : speech->ui("scale_node").children())
            if (auto* rich = dynamic_cast<gameTools::MarkupText*>(node.get()))
                for (const stage::RichPart& part : rich->parts()) text += part.text;
        return text;
    };
    EXPECT_EQ(written(), "");
    play.wait(0.25);
    EXPECT_EQ(written(), "甲乙");
    play.wait(0.1);
    EXPECT_EQ(written(), "甲乙丙丁") << "a coloured part comes as a whole";
    play.tap("mask");
    EXPECT_EQ(written(), "甲乙丙丁戊");
    EXPECT_TRUE(g_guideManager->isHaveDialogueOnShow && !called);
    play.tap("mask");
    EXPECT_TRUE(called);
    EXPECT_EQ(windows(), 0u);

    // This window is removed without a tap, so the flag has to fall with the window itself and not
    // in the handling of the tap.
    openWindow<DialogueLayer>("", nullptr, DialogueLayer::Options{});
    g_sceneManager->clearRoot(SceneManager::ui);
    EXPECT_FALSE(g_guideManager->isHaveDialogueOnShow) << "the tutorial goes on after the scene was cleared";
}

}  // namespace tutorial_dialogue_test
