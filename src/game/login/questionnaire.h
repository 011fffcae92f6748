#pragma once

// The operators' questionnaire for advanced players.
namespace questionnaire {
void checkShow();  // opens its page if the server has one for this player
}
