/*
 * Tells how far the lord has come in one kind of talent, from the learnt talents and the talent
 * table.
 */
#include "doors/lord.h"

#include "data/tables.h"
#include "state/MasterMode.h"

talents::Shown talents::shownOf(int kind) {
    data::Ints learnt;
    if (const auto all = g_MasterTalentMode->GetData())
        for (const PlayerTalent& talent : *all) learnt.push_back(talent.talent_id);
    const auto own = g_MasterTalentMode->GetTalentByOriginID(kind);
    const data::Talent* row = own ? g_data->talent.find(own->talent_id) : data::firstTalent(kind);
    // A kind without a table row gives the defaults: null row, level 0, locked.
    if (!row) return {};
    if (!own) return {row, 0, data::isTalentOpen(*row, learnt) ? State::open : State::locked};
    return {row, row->level_id, data::nextTalent(*row) ? State::learnt : State::atTop};
}
