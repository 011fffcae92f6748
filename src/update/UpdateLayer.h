#pragma once
#include <filesystem>
#include <vector>

#include "stage/node.h"
#include "update/UpdateView.h"

namespace update {

// The update scene: a backdrop, and once there is something to say a bar or a pop-up.
class UpdateLayer : public stage::Node, public UpdateView {
public:
    // `layouts`, newest first, are files that may exist and come before the package's own.
    explicit UpdateLayer(std::vector<std::filesystem::path> layouts = {});

    void updateLoading(double percent = 0) override;
    void showPopup(std::string_view text, Action yes, Action no = {}) override;
    void hideUI() override;
    void setTipStrVisible(bool visible) override;
    void setTipStr(std::string_view text) override;

private:
    struct Controls;
    Controls& initUI();  // at the first need, which most starts never have
    void use(const std::string& layout);
    void tryLayout(const std::optional<std::string>& layout);

    std::vector<std::filesystem::path> layouts_;
    std::shared_ptr<Controls> controls_;
    Action callback_yes, callback_no;
};

}  // namespace update
