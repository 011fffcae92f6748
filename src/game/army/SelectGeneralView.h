#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "kit/Picker.h"
#include "state/GeneralMode.h"

namespace data {
struct General;
}
class DropItemView;

// A general to choose: portrait, name, arm, how many soldiers he leads, what he is good at.
class GeneralCell : public BaseWidget {
public:
    using Tapped = std::function<void(GeneralCell&)>;

    const PlayerGeneral& getData() const { return general_; }
    void setSelect(bool selected) { ui("Image_fg").setVisible(selected); }

protected:
    // With isCross he leads as many as in the wars between servers, where no drill ground helps.
    GeneralCell(std::string_view layout, const PlayerGeneral& general, Tapped clickBack, bool isCross);

    void showAttribute(int property, std::string_view panel);  // as in GeneralProperty
    DropItemView& portrait() const { return *portrait_; }
    const data::General* row() const { return row_; }

private:
    PlayerGeneral general_;
    const data::General* row_;
    DropItemView* portrait_ = nullptr;
    GeneralProperty own_, worn_;
};

// With his stars and what his equipment does, as far as it helps a campaign.
class SelGeneralItemView : public GeneralCell {
public:
    SelGeneralItemView(const PlayerGeneral& general, Tapped clickBack, bool isCross = false);

private:
    void showSkill(std::string_view line, int equipId);
};

// With all five attributes.
class SelectGeneralItemView : public GeneralCell {
public:
    SelectGeneralItemView(const PlayerGeneral& general, Tapped clickBack, bool isCross = false);
};

// Lets the player choose one of some generals, in the order given. `current` is the one who has the place now: choosing
// him again means to take him away.
class SelectGeneralView : public Picker {
public:
    using Picked = std::function<void(const PlayerGeneral&)>;
    SelectGeneralView(std::vector<PlayerGeneral> generals, std::optional<PlayerGeneral> current, Picked callback,
                      bool isCross = false);

private:
    void handBack() override;
    void select(GeneralCell& cell);

    std::optional<PlayerGeneral> current_;
    Picked callback_;
    GeneralCell* selected_ = nullptr;
};
