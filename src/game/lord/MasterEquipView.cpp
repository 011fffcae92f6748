#include "game/lord/MasterEquipView.h"

#include <algorithm>

#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "game/guide/guideManager.h"
#include "game/items/ItemPathView.h"
#include "kit/BaseLayer.h"
#include "kit/DropItemView.h"
#include "kit/airBox.h"
#include "kit/gameTools.h"

namespace {

constexpr int wearButton = 9999501;  // as the tutorial knows it
constexpr int columns = 4;

// How good a value is among those that could have been rolled.
Color gradeColour(const MasterEquipMode::Skill& skill) {
    const double span = skill.max - skill.min, above = std::max(skill.value - skill.min, 0.0);
    const double grade = span > 0 ? above / span * 100 : above > 0 ? 100 : 0;
    if (grade <= 20) return Consts::ColorType::Gray;
    if (grade <= 40) return Consts::ColorType::Green;
    if (grade <= 60) return Consts::ColorType::Blue;
    return grade <= 80 ? Color{0x8a, 0x4f, 0xb5} : Color{0xc9, 0x6a, 0x12};
}

DropItemView* showIcon(Node& frame, int treasure) {
    frame.removeChildren();
    auto* icon = frame.make<DropItemView>(Consts::DropType::MasterEquipment, treasure, 1);
    icon->setCountEnabled(false);
    icon->setScale(frame.width() / icon->width());
    icon->setPosition(frame.width() / 2, frame.height() / 2);
    return icon;
}

class Window : public BaseLayer {
public:
    Window(std::optional<PlayerEquipMaster> worn, int place, std::function<void()> changed)
        : worn_(std::move(worn)), place_(place), changed_(std::move(changed)) {
        loadUI("zhugong_bg_zbsb");
        closeOn("btn_close");
        actOn("btn_get", [] { openWindow<ItemPathView>(Consts::DropType::MasterEquipment, 0); });
        actOn("btn_wear", [this] { wear(); });
        actOn("btn_off", [this] {
            if (worn_) send("player/equipMasterOff", {{"id", worn_->id}});
        });
        ui("btn_off").setVisible(worn_.has_value());
        g_guideManager->registComponent(wearButton, ui("btn_wear"));
        collect();
        showSide("current", worn_ ? &*worn_ : nullptr);
        showPicked();
    }

private:
    void onEnter() override { g_guideManager->execute(); }

    // What is worn comes first, then the rarest.
    void collect() {
        if (const auto owned = g_MasterEquipMode->GetData()) treasures_ = *owned;
        std::ranges::stable_sort(treasures_, std::greater(), [](const PlayerEquipMaster& treasure) {
            const data::Equip_master* row = g_data->equip_master.find(treasure.equip_master_id);
            return std::tuple(treasure.status == 1, row ? row->quality_id : 0, treasure.equip_master_id);
        });
        const int rows = (static_cast<int>(treasures_.size()) + columns - 1) / columns;
        const auto spare = std::ranges::find_if(treasures_, [](auto& treasure) { return treasure.status != 1; });
        if (spare != treasures_.end()) picked_ = static_cast<int>(spare - treasures_.begin());
        ui<ListView>("list").fill(rows, [this](int row) {
            auto line = std::make_shared<Panel>(Size{columns * 92.0, 92});
            for (int i = row * columns; i < std::min<int>((row + 1) * columns, static_cast<int>(treasures_.size()));
                 ++i)
                addCell(*line, i);
            return line;
        });
    }

    void addCell(Node& line, int index) {
        const PlayerEquipMaster& treasure = treasures_[static_cast<std::size_t>(index)];
        auto* cell = line.add(stage::loadLayout("zhugong_zbsb_cell"));
        cell->setPosition(index % columns * 92.0, 0);
        showIcon(cell->get("icon"), treasure.equip_master_id);
        cell->get("worn").setVisible(treasure.status == 1);
        cell->get("chosen").setVisible(index == picked_);
        cells_[index] = cell;
        Bound::actOn(cell->get<Button>("cell"), [this, index] {
            if (const auto before = cells_.find(picked_); before != cells_.end())
                before->second->get("chosen").setVisible(false);
            picked_ = index;
            cells_[index]->get("chosen").setVisible(true);
            showPicked();
        });
    }

    const PlayerEquipMaster* picked() const {
        return picked_ < 0 ? nullptr : &treasures_[static_cast<std::size_t>(picked_)];
    }

    void showPicked() {
        showSide("other", picked());
        ui<Button>("btn_wear").setEnabled(picked() && picked()->status != 1);
    }

    void showSide(const char* side, const PlayerEquipMaster* treasure) {
        Node& panel = ui(side);
        const data::Equip_master* row = treasure ? g_data->equip_master.find(treasure->equip_master_id) : nullptr;
        panel.get<Label>("name").setText(row ? g_tr(row->equip_name) : g_tr("MasterNoEquip"));
        panel.get("icon").removeChildren();
        if (treasure) showIcon(panel.get("icon"), treasure->equip_master_id);
        auto& list = panel.get<ListView>("skills");
        list.clear();
        if (!treasure) return;
        for (const auto& skill : g_MasterEquipMode->GetEquipSkillListById(treasure->id)) {
            auto* line = list.append(std::make_shared<Label>(skill.text));
            line->setColor(gradeColour(skill));
        }
    }

    void wear() {
        const PlayerEquipMaster* treasure = picked();
        if (!treasure) return;
        // One of a kind may be worn.
        const bool twice = std::ranges::any_of(treasures_, [&](const PlayerEquipMaster& other) {
            return other.status == 1 && other.position != place_ && other.equip_master_id == treasure->equip_master_id;
        });
        if (twice) return g_airBox->show(g_tr("MasterNotCanEquip"));
        send("player/equipMasterOn",
             g_guideManager->withSteps(
                 {{"new_id", treasure->id}, {"position", place_}, {"old_id", worn_ ? worn_->id : 0}}));
    }

    void send(std::string_view method, Json fields) {
        post(
            method, std::move(fields),
            [this](const Reply& reply) {
                if (!reply) return;
                changed_();
                close();
                g_guideManager->execute();
            },
            Busy::yes);
    }

    std::optional<PlayerEquipMaster> worn_;
    int place_, picked_ = -1;
    std::function<void()> changed_;
    std::vector<PlayerEquipMaster> treasures_;
    std::map<int, Node*> cells_;
};

}  // namespace

void MasterEquipView::open(std::optional<PlayerEquipMaster> worn, int place, std::function<void()> changed) {
    openWindow<Window>(std::move(worn), place, std::move(changed));
}
