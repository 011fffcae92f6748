// The window that chooses the three generals who shoot.
#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "doors/guide.h"
#include "game/contests/ActivityArrowMode.h"
#include "game/contests/contestParts.h"
#include "kit/airBox.h"
#include "kit/cellRows.h"
#include "kit/icons.h"
#include "state/GeneralMode.h"

namespace {

using ActivityArrowMode::Generals;

// The id is the one the player's general carries and the server is sent. It may differ from the id
// of the row, which serves the display.
struct Candidate {
    int id, star_lv;
    const data::General* row;
};

// Sorts by quality and then by stars, both descending, so quality 5 with 1 star stands before
// quality 4 with 6 stars. Equal generals keep the order in which they are owned. Those without a
// table row are left out.
std::vector<Candidate> bestFirst() {
    std::vector<Candidate> all;
    if (const auto owned = g_GeneralMode->GetData())
        for (const PlayerGeneral& general : *owned)
            if (const data::General* row = data::generalByOriginalId(general.general_id))
                all.push_back({general.general_id, general.star_lv, row});
    std::ranges::stable_sort(all, std::greater{},
                             [](const Candidate& one) { return std::pair(one.row->general_quality, one.star_lv); });
    return all;
}

std::shared_ptr<BaseWidget> getGenIcon(const Candidate& general) {
    constexpr int flags[] = {1081003, 1081002, 1081001, 1081007};  // sprites by country
    const auto cell = contests::cell("activity4_mian10_list2");
    DropItemView* icon = showIcon(cell->ui("Panel_icon"), {Consts::DropType::General, general.row->id, 1},
                                  {.count = false, .tip = false});
    if (general.row->general_quality == data::godQuality) icon->showGeneralServerStarLv(general.star_lv);
    cell->setText("Text_name", icon->getName());
    // Country 1 takes the first sprite, 1081003, and country 4 the last, 1081007. Any other number
    // leaves the flag of the layout.
    if (const int country = general.row->general_country; country >= 1 && country <= std::ssize(flags))
        cell->setPicture("Image_flag", flags[country - 1]);
    return cell;
}

class ChoiceWindow : public BaseLayer {
public:
    ChoiceWindow(Generals before, std::function<void(Generals)> saved) : before_(before), saved_(std::move(saved)) {
        loadUI("activity4_mian10_list1");
        closeOn("btn_close");
        actOn("btn_confirm", [this] { confirm(); });
        for (const int id : before) {
            const auto general = std::ranges::find(all_, id, &Candidate::id);
            // Ids that are not owned and repeated ids are dropped, and the rest move up: from 7, 0
            // and 9 the slots 1 and 2 receive 7 and 9. The player must then choose a third before
            // confirming.
            if (general == all_.end() || std::ranges::count(chosen_, id)) continue;
            chosen_.push_back(id);
            ui(contests::numbered("Panel_slot", chosen_.size())).add(getGenIcon(*general))->setAnchor(0, 0);
        }
        // Filled after chosen_, because listCell reads it to decide which cells are marked.
        fillGrid(ui<ListView>("ListView_1"), static_cast<int>(all_.size()), 5,
                 [this](int index) { return listCell(all_[index]); });
    }

private:
    NodePtr listCell(const Candidate& general) {
        const auto cell = getGenIcon(general);
        Node &mark = cell->ui("Panel_mark"), &button = cell->ui("btn_cell");
        mark.setVisible(std::ranges::count(chosen_, general.id));
        button.setName(contests::numbered("general_", general.id));
        // The mark follows the answer of toggle, so a general refused because the choice is full
        // stays unmarked.
        actOn(button, [this, &mark, id = general.id] { mark.setVisible(toggle(id)); });
        return cell;
    }

    // Chooses a general or takes the choice back. Returns whether the general is chosen now.
    bool toggle(int id) {
        // erase returns how many entries it removed, so a general that was chosen is taken out
        // here and the limit below does not apply to it.
        if (std::erase(chosen_, id)) return false;
        if (chosen_.size() == before_.size()) {
            toast("arrow_sel_count_max");
            return false;
        }
        chosen_.push_back(id);
        return true;
    }

    // Requires a full choice, which also makes the three index reads below valid.
    void confirm() {
        if (chosen_.size() != before_.size()) return toast("arrow_sel_tips");
        // Compares without regard to order: 1, 2, 3 and 3, 1, 2 are the same choice, and the
        // window closes without a request.
        if (std::ranges::is_permutation(before_, chosen_)) return close();
        const Generals generals{chosen_[0], chosen_[1], chosen_[2]};
        const auto answered = [this, generals](const Reply& reply) {
            // The page hears of the new generals only when the server has accepted them. The
            // window closes after either answer.
            if (reply) saved_(generals);
            close();
        };
        post("Arrow/saveArrowGeneral", g_guideManager->withSteps(ActivityArrowMode::fieldsOf(generals)), answered,
             Busy::yes);
    }

    // The choice the window opened with. Its size is the number of generals required, and confirm
    // compares the new choice against it.
    const Generals before_;
    const std::function<void(Generals)> saved_;
    // Built before the constructor body runs, which already searches it, and constant afterwards,
    // so the list can refer to its entries by index.
    const std::vector<Candidate> all_ = bestFirst();
    std::vector<int> chosen_;
};

}  // namespace

void activityArrowSelectGenView::open(Generals chosen, std::function<void(Generals)> saved) {
    openWindow<ChoiceWindow>(chosen, std::move(saved));
}
