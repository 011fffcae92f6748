#pragma once
#include <functional>
#include <string_view>

namespace update {

// Shows the progress and the questions of an update. A pop-up's buttons don't close it; their actions do.
class UpdateView {
public:
    using Action = std::function<void()>;
    virtual ~UpdateView() = default;

    virtual void updateLoading(double percent = 0) = 0;
    virtual void showPopup(std::string_view text, Action yes, Action no = {}) = 0;  // has one button without `no`
    virtual void hideUI() = 0;
    virtual void setTipStrVisible(bool visible) = 0;
    virtual void setTipStr(std::string_view text) = 0;
};

}  // namespace update
