/*
 * Turns a sprite id into its path; an unknown id 7 gives "unknown/7.png".
 */
#include "core/resManager.h"

#include "data/tables.h"
#include "host/log.h"

std::string resManager::getResPath(int id) {
    if (const data::Sprite* row = g_data->sprite.find(id)) return row->path;
    host::warnOnce("no sprite has the id " + std::to_string(id));
    return "unknown/" + std::to_string(id) + ".png";
}
