/*
 * Shows the generals it is given as a grid of cells, one country at a time. The window keeps the
 * whole list; choosing a tab clears the grid and refills it with the entries of that country. Each
 * cell draws its entry once, gray with the unlocking building if locked, and opens the general's
 * details on a tap.
 */
#include "game/retired/GeneralIllustratedLayer.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "kit/GeneralInfoLayer.h"
#include "kit/Tabs.h"
#include "kit/cellRows.h"
#include "kit/icons.h"

namespace GeneralIllustratedLayer {
namespace {

class Cell : public BaseWidget {
public:
    explicit Cell(const Entry& entry) {
        LoadUI("Pub_generals_list_cell");
        DropItemView* icon = showIcon(ui("icon"), {Consts::DropType::General, entry.general->id}, {.tip = false});
        icon->setIconIsGray(entry.lockInfo != nullptr);
        setText("name", icon->getName());
        if (const data::Build* lock = entry.lockInfo)
            setText("lock", g_tr(lock->build_name) + "\n" + std::to_string(lock->build_level) + g_tr("codexUnlocks"));
        // The id is copied because the callback runs long after the reference to the entry has
        // ended.
        regBtnCallback("btn_general", [id = entry.general->id] { openWindow<GeneralInfoLayer>(id); });
    }
};

class GeneralIllustratedWindow : public BaseLayer {
public:
    explicit GeneralIllustratedWindow(std::vector<Entry> generals) : generals_(std::move(generals)) {
        loadUI("Pub_generals_list");
        closeOn("btn_close", Taps::silent);
        // Tabs count from 0 and countries from 1, so the third tab shows country 3. The order of
        // the names must follow the country numbers.
        tabs_.wire(*this, {"country_1", "country_2", "country_3", "country_4"}, [this](int tab) { show(tab + 1); });
        tabs_.select(0);
    }

private:
    void show(int country) {
        constexpr int columns = 7;
        auto& list = ui<ListView>("generals");
        list.clear();
        for (const Entry& entry : generals_)
            if (entry.general->general_country == country) addToRows(list, std::make_shared<Cell>(entry), columns);
        list.setPlace(list.topPlace());
    }

    std::vector<Entry> generals_;
    Tabs tabs_;
};

}  // namespace

void open(std::vector<Entry> generals) { openWindow<GeneralIllustratedWindow>(std::move(generals)); }

}  // namespace GeneralIllustratedLayer
