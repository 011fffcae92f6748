#pragma once

// The operators' questions to players who have come far.
namespace questionnaire {
void checkShow();  // asks the server whether there are any for this player, and opens their page
}
