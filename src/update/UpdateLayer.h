#pragma once
#include <filesystem>

#include "stage/node.h"
#include "update/UpdateView.h"

namespace update {

// The update scene: a backdrop, and once there is something to say a bar or a pop-up.
class UpdateLayer : public stage::Node, public UpdateView {
public:
    // `fetchedLayout`, where that file exists, is a newer layout that isn't in the cache yet.
    explicit UpdateLayer(std::filesystem::path fetchedLayout = {});

    void updateLoading(double percent = 0) override;
    void showPopup(std::string_view text, Action yes, Action no = {}) override;
    void hideUI() override;
    void setTipStrVisible(bool visible) override;
    void setTipStr(std::string_view text) override;

private:
    struct Controls;
    Controls& initUI();  // at the first need, which most starts never have

    std::filesystem::path fetchedLayout_;
    std::shared_ptr<Controls> controls_;
    Action callback_yes, callback_no;
};

}  // namespace update
