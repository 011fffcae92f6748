#include "doors/frame.h"
#include "doors/mapwindows.h"
#include "game/frame/overlay.h"
#include "kit/OverlayPart.h"

namespace {

// The coordinates of the tile in the middle of the world map. A tap opens the window to jump to others.
class PositionBox : public OverlayPart<PositionBox> {
public:
    PositionBox() : OverlayPart("worldmap_show_position", gameTools::Place::bottomCenter) {
        for (const char* name : {"Image_1", "Image_2"})
            regBtnCallback(name, [this] {
                if (tile_) jumpMapLayer::open();
            });
    }

    void viewChangeShow() override { setVisible(mapIs({m_MapEnum::world})); }

    void show(std::pair<int, int> tile) {
        if (tile_ == tile) return;
        tile_ = tile;
        ui<Label>("Text_1").setText(std::to_string(tile.first) + " , " + std::to_string(tile.second));
    }

private:
    std::optional<std::pair<int, int>> tile_;
};

}  // namespace

NodePtr mainSurfacePosition::create() { return PositionBox::create(); }
void mainSurfacePosition::viewChangeShow() { PositionBox::reshow(); }

void mainSurfacePosition::updateShow_bigTileIndex(int x, int y) {
    if (PositionBox* box = PositionBox::built()) box->show({x, y});
}
