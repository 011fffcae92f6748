/*
 * Lets the player drag resource pictures onto a building and collects them in a short queue. One
 * shared "carried" picture follows the finger; a drop over the building goes to enqueue, and a tap
 * on a filled slot takes that entry out. Both paths change queue_ first and then redraw all slots
 * through updateQuene.
 */
#include "game/retired/CollectResourceLayer.h"

#include "core/resManager.h"
#include "data/tables.h"
#include "host/log.h"
#include "kit/BaseLayer.h"
#include "kit/resourcesInterface.h"

namespace {

constexpr int resourceItems[] = {10100, 10200, 10300, 10400, 10500, 10600};
constexpr int queueLength = 5;

std::string iconOf(int itemId) {
    const data::Item* item = g_data->item.find(itemId);
    return item ? resManager::getResPath(item->res_icon) : "";
}

class CollectResourceWindow : public BaseLayer {
public:
    CollectResourceWindow() {
        g_resourcesInterface->installResources(loadUI("collect_resource"));
        closeOn("btn_close");
        for (int i = 0; i < std::ssize(resourceItems); ++i) offer(ui("btn_" + std::to_string(i + 1)), resourceItems[i]);
        for (int slot = 0; slot < queueLength; ++slot)
            regBtnCallback(&slotButton(slot), [this, slot](Node&) {
                // The buttons are wired once, so the slot is checked against the queue's length at
                // the time of the tap. Later entries move up: with three queued, removing slot 0
                // leaves the others in slots 0 and 1.
                if (slot < std::ssize(queue_)) queue_.erase(queue_.begin() + slot);
                updateQuene();
            });
        updateQuene();
    }

private:
    // The layout counts these nodes from 2, so slot 0 is "ico_2" and slot 4 is "ico_6". The
    // pictures in updateQuene use the same offset.
    Node& slotButton(int slot) const { return ui("ico_" + std::to_string(slot + 2)); }

    void offer(Node& source, int itemId) {
        source.get<Image>("Image").setPath(iconOf(itemId));
        source.onTouch({
            .begin = {},
            .move = [this, itemId](const stage::Touch& touch) { carry(itemId, touch.place); },
            .end =
                [this, itemId](const stage::Touch& touch) {
                    ui("carried").setVisible(false);
                    if (ui("pic_building").contains(touch.place)) enqueue(itemId);
                },
            .cancel = [this](const stage::Touch&) { ui("carried").setVisible(false); },
        });
    }

    void carry(int itemId, Vec2 finger) {
        auto& carried = ui<Image>("carried");
        carried.setPath(iconOf(itemId));
        carried.setPosition(carried.parent()->toNode(finger));
        carried.setVisible(true);
    }

    void enqueue(int itemId) {
        host::debug("draged in");
        // A full queue loses its oldest entry, so the sixth drop pushes out the first and the
        // length stays within the slots.
        if (std::ssize(queue_) == queueLength) queue_.erase(queue_.begin());
        queue_.push_back(itemId);
        updateQuene();
    }

    void updateQuene() {
        for (int slot = 0; slot < queueLength; ++slot) {
            Node& button = slotButton(slot);
            button.setVisible(slot < std::ssize(queue_));
            // Visibility was just set from the queue's length, so this test also keeps the index
            // in range.
            if (button.visible()) ui<Image>("pic_resource_" + std::to_string(slot + 2)).setPath(iconOf(queue_[slot]));
        }
    }

    std::vector<int> queue_;  // resources, oldest first
};

}  // namespace

void CollectResourceLayer::open() { openWindow<CollectResourceWindow>(); }
