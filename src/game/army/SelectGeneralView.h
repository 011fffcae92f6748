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

// A general to choose: portrait, name, favoured arm, number of soldiers, attributes.
class GeneralCell : public BaseWidget {
public:
    using Tapped = std::function<void(GeneralCell&)>;

    const PlayerGeneral& getData() const { return general_; }
    void setSelect(bool selected) { ui("Image_fg").setVisible(selected); }

protected:
    // `isCross` shows the number of soldiers in a war, where the drill ground doesn't raise it.
    GeneralCell(std::string_view layout, const PlayerGeneral& general, Tapped clickBack, bool isCross);

    void showAttribute(int property, std::string_view panel);  // `property` is an index into GeneralProperty
    DropItemView& portrait() const { return *portrait_; }
    const data::General* row() const { return row_; }

private:
    PlayerGeneral general_;
    const data::General* row_;
    DropItemView* portrait_ = nullptr;
    GeneralProperty own_, worn_;
};

// A cell with stars and the skills of the general's equipment.
class SelGeneralItemView : public GeneralCell {
public:
    SelGeneralItemView(const PlayerGeneral& general, Tapped clickBack, bool isCross = false);

private:
    void showSkill(std::string_view line, int equipId);
};

// A cell with all five attributes.
class SelectGeneralItemView : public GeneralCell {
public:
    SelectGeneralItemView(const PlayerGeneral& general, Tapped clickBack, bool isCross = false);
};

// Lets the player choose one of these generals, in the order given. `current` is the general who has the place now.
// If the player chooses that general again, the button removes them from the place.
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
