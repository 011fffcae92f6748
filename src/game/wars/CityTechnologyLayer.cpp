/*
 * Lists the sciences of the camp and shows the pane for the chosen one beside them. The window is
 * built after the sciences have been fetched, and closes if that fails. Later changes of the
 * sciences or of the player pass through UpdateNode(), which redraws the honour and the chosen
 * row.
 */
#include "game/wars/CityTechnologyLayer.h"

#include "core/localization.h"
#include "data/tables.h"
#include "kit/BaseLayer.h"
#include "kit/HelpInfoBox.h"
#include "kit/resourcesInterface.h"
#include "kit/richText.h"
#include "state/CityBattleMode.h"
#include "state/PlayerMode.h"
#include "state/format.h"

namespace {

class ScienceRow : public BaseWidget {
public:
    explicit ScienceRow(int type) : type(type) {
        LoadUI("citybattle_tech_list_item");
        // update() writes into effect_, so it has to exist first.
        effect_ = gameTools::createRichText(ui<Label>("name_br"), "");
        update();
    }

    const int type;

    void update() {
        const int level = CityBattleMode::GetServerData(type).science_level;
        const data::Country_science* science = data::campScience(type, level);
        // Without a table row for this type and level the widget keeps its present contents.
        if (!science) return;
        setText("name", g_tr(science->name));
        setPicture("pic", science->icon_img);
        setText("level", "Lv." + std::to_string(level));
        setText("when", g_tr(level > 0 ? "currentLevelEffect" : "nextLevelEffect"));
        effect_->setRichText(g_tr(science->description, {{"num", data::scienceValue(*science)}}));
        ui("Image_29").setVisible(science->level == science->max_level);
    }

private:
    gameTools::MarkupText* effect_;
};

class Sciences : public BaseLayer {
    void onEnter() override {
        CityBattleMode::sciences().request(bound([this](const Reply& reply) { reply ? build() : close(); }), Busy::yes);
    }

    void build() {
        constexpr int honour = 12300, help = 56;
        g_resourcesInterface->installResources(loadUI("citybattle_technology"));
        closeOn("btn_close");
        regBtnCallback("Image_4", [] { HelpInfoBox::show(help); });
        if (const data::Item* item = g_data->item.find(honour)) setPicture("Image_3_0", item->res_icon);

        for (const int type : data::campScienceTypes()) {
            ScienceRow* row = ui<ListView>("ListView").append(std::make_shared<ScienceRow>(type));
            row->setName("science_" + std::to_string(type));
            regBtnCallback(row, [this, row](Node&) { select(*row); });
            // The first science is chosen at once, so that the window doesn't open without a
            // choice.
            if (!selected_) select(*row);
        }
        CityBattleMode::sciences().changed.on(life(), [this](const auto&, const auto&) { UpdateNode(); });
        g_PlayerMode->changed.on(life(), [this](const auto&, const auto&) { UpdateNode(); });
        UpdateNode();
    }

    void select(ScienceRow& row) {
        // Choosing the same row again keeps its pane instead of replacing it.
        if (&row == selected_) return;
        if (selected_) selected_->ui("Image_28_0").setVisible(false);
        selected_ = &row;
        row.ui("Image_28_0").setVisible(true);
        ui("bg_right_content").removeChildren();
        // create() may return null, and the right side then stays empty.
        if (NodePtr pane = CityContentRight::create(row.type)) ui("bg_right_content").add(std::move(pane));
    }

    void UpdateNode() {
        const auto player = g_PlayerMode->held();
        // Player data that isn't held yet shows as 0.
        setText("Text_3", gameTools::groupedCount(player ? player->junzi : 0));
        if (selected_) selected_->update();
    }

    // Points to a row in the ListView; null until build() adds the first one.
    ScienceRow* selected_ = nullptr;
};

}  // namespace

void CityTechnologyLayer::open() { openWindow<Sciences>(); }
