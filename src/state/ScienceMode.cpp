/*
 * Indexes the research records by kind. The index holds plain pointers into the stored list, so
 * rebuild must renew it with the list; callers get a shared pointer through part.
 */
#include "state/ScienceMode.h"

#include "data/tables.h"

void ScienceMode::rebuild(const std::vector<PlayerScience>& sciences) {
    byKind_.clear();
    // Records without a learnt row are left out and so read as level 0.
    for (const PlayerScience& science : sciences)
        if (const data::Science* row = g_data->science.find(science.science_id))
            byKind_.try_emplace(row->science_type_id, &science);
}

std::shared_ptr<const PlayerScience> ScienceMode::GetScienceByOriginID(int kind) {
    GetData();
    const auto found = byKind_.find(kind);
    return found == byKind_.end() ? nullptr : part(found->second);
}

int ScienceMode::levelOfKind(int kind) {
    const auto science = g_ScienceMode->GetScienceByOriginID(kind);
    // The row exists, since rebuild admits no record without one.
    return science ? g_data->science.find(science->science_id)->level_id : 0;
}
