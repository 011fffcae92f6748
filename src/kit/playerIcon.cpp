#include "kit/playerIcon.h"

#include "core/Consts.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "kit/DropItemView.h"

namespace {

// Returns the id of the picture. Reports name monsters and buildings in the same way as lords.
int pictureOf(int avatarId) {
    if (const data::Res_head* head = g_data->res_head.find(avatarId)) return head->head_icon;
    if (const data::Map_Element* element = g_data->map_element.find(avatarId)) return element->img_mail;
    if (const data::Npc* npc = g_data->npc.find(avatarId)) return npc->img_mail;
    return g_data->sprite.find(avatarId) ? avatarId : looksOf(avatarId).head_icon;
}

}  // namespace

const data::Res_head& looksOf(int avatarId) {
    static constexpr data::Res_head none;
    const data::Res_head* row = g_data->res_head.find(avatarId);
    return row ? *row : g_data->res_head.empty() ? none : *g_data->res_head.begin();
}

void loadPlayerIcon(Node& target, int avatarId) {
    constexpr int plainSoldier = 20019, frame = 1010007;
    target.removeChildren();
    if (avatarId <= 0) {
        auto* soldier = target.make<DropItemView>(Consts::DropType::Soldier, plainSoldier);
        soldier->setCountEnabled(false);
        soldier->setScale(target.width() / soldier->width());
        return soldier->setPosition(target.width() / 2, target.height() / 2);
    }
    // The frame has round corners: the picture is a little smaller, so that its own corners don't stick out.
    constexpr double edge = 0.045;
    const Size size = target.size();
    for (const auto& [sprite, margin] : {std::pair(pictureOf(avatarId), edge), {frame, 0.0}}) {
        if (!sprite) continue;
        auto* picture = target.make<Image>(resManager::getResPath(sprite));
        picture->setSize({size.width * (1 - 2 * margin), size.height * (1 - 2 * margin)});
        picture->setPosition(size.width * margin, size.height * margin);
    }
}
