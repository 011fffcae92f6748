/*
 * Counts the visits of players; a PerPlayer whose number differs resets itself at its next access.
 */
#include "state/perPlayer.h"

namespace {
constinit host::Fresh<int> m_visit;
}

int playerVisit::number() { return *m_visit; }
void playerVisit::end() { ++*m_visit; }
