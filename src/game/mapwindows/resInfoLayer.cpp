/*
 * Opens a window that explains a map element with up to two texts and pictures from its table row;
 * an unknown id is logged instead.
 */
#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "doors/mapwindows.h"
#include "host/log.h"
#include "kit/BaseLayer.h"

namespace {

class ResInfoWindow : public BaseLayer {
public:
    explicit ResInfoWindow(const data::Map_Element& row) {
        loadUI("CollectionDescription_main");
        closeOn("btn_close");
        // The number of texts decides which halves show: with one text, help_2 is hidden. A text
        // without a picture of its own keeps the layout's.
        for (std::size_t i = 0; i < 2; ++i) {
            Node& half = ui("help_" + std::to_string(i + 1));
            half.setVisible(i < row.desc_help.size());
            if (i < row.desc_help.size()) half.get<Label>("text").setText(g_tr(row.desc_help[i]));
            if (i < row.imy_help.size()) half.get<Image>("picture").setPath(resManager::getResPath(row.imy_help[i]));
        }
    }
};

}  // namespace

void resInfoLayer::createLayer(int elementId) {
    const data::Map_Element* row = g_data->map_element.find(elementId);
    if (!row) return host::warn("no map element " + std::to_string(elementId) + " to describe");
    openWindow<ResInfoWindow>(*row);
}
