/*
 * Writes a speech piece by piece on a timer and closes it by tap. The constructor cuts the text
 * into pieces, empties the label and starts the timer; write then adds one piece per tick until
 * finish stops it. writing_ holds the timer and also tells tapped which kind of tap it got:
 * nonzero completes the text, zero closes the speech.
 */
#include "game/guide/DialogueLayer.h"

#include "core/localization.h"
#include "core/resManager.h"
#include "doors/guide.h"

namespace {

constexpr double secondsAPiece = 0.1;

// A part with colour markup stays whole, since half a tag would be shown as text. Other parts are
// cut into UTF-8 characters: bytes of the form 10xxxxxx continue the one before, so C3 A9 stays
// together as one piece.
void addPieces(std::vector<std::string>& pieces, const std::string& part) {
    if (part.find("<#") != part.npos) return pieces.push_back(part);
    for (std::size_t begin = 0, end; begin < part.size(); begin = end) {
        end = begin + 1;
        while (end < part.size() && (part[end] & 0xC0) == 0x80) ++end;
        pieces.push_back(part.substr(begin, end - begin));
    }
}

}  // namespace

DialogueLayer::DialogueLayer(std::string text, std::function<void()> clickCallback, Options options)
    : text_(std::move(text)), clickCallback_(std::move(clickCallback)) {
    loadUI(options.picId > 0 ? "ANovice_panel_1" : "ANovice_panel");
    showSpeaker(options);
    auto& label = ui<Label>("Text_1");
    if (options.isFromGuide) {
        stage::TextStyle style = label.style();
        style.font = "title";
        label.setStyle(style);
    }
    rich_ = gameTools::createRichText(label, text_);
    // The label must hold the full text first, because getCutStr cuts what was set. It is emptied
    // only afterwards.
    for (const std::string& part : rich_->getCutStr()) addPieces(pieces_, part);
    rich_->setRichText("");
    writing_ = schedule([this] { write(); }, secondsAPiece);
    closeOn("mask", [this] { tapped(); });
}

void DialogueLayer::showSpeaker(const Options& options) {
    constexpr int adviser = 1030091;
    constexpr double aside = 395, withoutName = -60;
    auto& portrait = ui<Image>("Panel_renwu");
    const bool speaks = options.picId <= 0;
    // With a picture the adviser always presents it; otherwise the adviser stands in only where no
    // general is given.
    portrait.setPath(resManager::getResPath(speaks && options.generalPicId > 0 ? options.generalPicId : adviser));
    if (!speaks) return ui<Image>("picCon").setPath(resManager::getResPath(options.picId));

    const auto move = [](Node& node, double x) { node.setPosition(node.position() + Vec2{x, 0}); };
    if (options.generalNameId > 0)
        setText("Text_name", g_tr(options.generalNameId));
    else
        move(ui("Text_1"), withoutName);
    if (options.generalPosType == left) move(portrait, -aside);
    if (options.generalPosType == right) move(portrait, aside);
}

void DialogueLayer::onEnter() { g_guideManager->isHaveDialogueOnShow = true; }
void DialogueLayer::onExit() { g_guideManager->isHaveDialogueOnShow = false; }

void DialogueLayer::write() {
    if (next_ < pieces_.size()) rich_->setRichText(shown_ += pieces_[next_++]);
    // Checked after the step as well, so the timer stops in the tick that shows the last piece,
    // and at the first tick if the text is empty.
    if (next_ >= pieces_.size()) finish();
}

void DialogueLayer::finish() {
    unschedule(writing_);
    writing_ = 0;
}

void DialogueLayer::tapped() {
    if (writing_) {
        finish();
        return rich_->setRichText(text_);
    }
    // Closing can release the last owner, yet the callback is still read from this object
    // afterwards.
    const NodePtr alive = shared_from_this();
    close();
    if (clickCallback_) clickCallback_();
    g_guideManager->execute();
}

stage::NodePtr dialogue::create(std::string text, std::function<void()> clickCallback, Options options) {
    return std::make_shared<DialogueLayer>(std::move(text), std::move(clickCallback), options);
}
