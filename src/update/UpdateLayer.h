#pragma once
#include <filesystem>
#include <vector>

#include "stage/node.h"
#include "update/UpdateView.h"

namespace update {

// The update scene: a backdrop, with a progress bar or a pop-up when there is something to say.
class UpdateLayer : public stage::Node, public UpdateView {
public:
    // `layouts` are files to try before the package's own layout, newest first. They needn't exist.
    explicit UpdateLayer(std::vector<std::filesystem::path> layouts = {});

    void updateLoading(double percent = 0) override;
    void showPopup(std::string_view text, Action yes, Action no = {}) override;
    void hideUI() override;
    void setTipStrVisible(bool visible) override;
    void setTipStr(std::string_view text) override;

private:
    struct Controls;
    Controls& initUI();  // loads the layout when it is first needed; most starts show nothing
    void use(const std::string& layout);
    void tryLayout(const std::optional<std::string>& layout);

    std::vector<std::filesystem::path> layouts_;
    std::shared_ptr<Controls> controls_;
    Action callback_yes, callback_no;
};

}  // namespace update
