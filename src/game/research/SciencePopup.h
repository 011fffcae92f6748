#pragma once
#include <functional>

#include "kit/BaseLayer.h"
#include "kit/richText.h"
#include "state/Science.h"

// The dialog of one kind of research: the costs of its next level, or the time left. It follows every change.
class SciencePopup : public BaseLayer {
public:
    explicit SciencePopup(int kind, std::function<void()> leaveTree = {});

private:
    void onEnter() override;
    ScienceItem& item() const { return Science::instance().item(kind_); }
    void follow();
    void show();
    void showLearnablePop();
    void showLearnningPop();
    void startLearning();
    void buyComplete();
    void onItemSpeedup(bool asked);
    bool mayLearn();  // if not, a line says why
    void offerSpeedUp(const Science::Learning& other);
    void ask(std::string_view method, int kind, int means, std::function<void()> done = {});

    int kind_;
    std::function<void()> leaveTree_;
    ScienceItem::Stage shown_;
    bool needTechIsOk_ = false, hasEnoughMat_ = false;
    int buildTimer_ = 0;
    gameTools::MarkupText* bonus_ = nullptr;
};
