/*
 * Fetches the detailed attributes of a player and lists them under headings by type. The request
 * comes first and the window is opened from its answer, so a failed or empty one shows nothing.
 * The answer maps ids of master_attribute to finished texts; the table supplies the names, the
 * grouping and the order.
 */
#include "core/localization.h"
#include "data/tables.h"
#include "game/lord/lordDialogs.h"
#include "kit/BaseLayer.h"

namespace {

class MasterInfoWindow : public BaseLayer {
public:
    explicit MasterInfoWindow(const std::map<int, std::string>& values) {
        // Grouped by the type of the attributes.
        constexpr const char* groups[] = {"", "Power", "PowerCount", "Military", "Resources", "Development", "Defend"};
        loadUI("zhugong_information");
        closeOn("btn_close");
        // The nested maps order the rows by type and then by id, whatever their order in the
        // table.
        std::map<int, std::map<int, const data::Master_attribute*>> sorted;
        for (const data::Master_attribute& row : g_data->master_attribute) sorted[row.type][row.id] = &row;
        auto& list = ui<ListView>("list");
        for (const auto& [type, rows] : sorted) {
            // groups[0] only fills the place of type 0, so types 1 to 6 have a heading; a type 0
            // or 7 is left out.
            if (type < 1 || type >= static_cast<int>(std::size(groups))) continue;
            list.append(stage::loadLayout("zhugong_info_item_title"))->get<Label>("text").setText(g_tr(groups[type]));
            for (const auto& [id, row] : rows) {
                const auto value = values.find(id);
                // Attributes that the answer lacks get no line, though the heading of their group
                // is already there.
                if (value == values.end()) continue;
                auto* line = list.append(stage::loadLayout("zhugong_info_item"));
                line->get<Label>("name").setText(g_tr(row->name));
                line->get<Label>("value").setText(value->second);
            }
        }
    }
};

}  // namespace

void MasterInfoView::createLayer(long long playerId) {
    Json fields = Json::object();
    // An id of 0 leaves the field out of the request.
    if (playerId) fields["player_id"] = playerId;
    g_vhHttp->post(
        "player/playerInfoDetail", std::move(fields),
        [](const Reply& reply) {
            if (!reply) return;
            const auto values = reply.data.as<std::map<int, std::string>>();
            if (!values.empty()) openWindow<MasterInfoWindow>(values);
        },
        Busy::yes);
}
