/*
 * Opens a window of its own for one report mail.
 */
#pragma once
#include "doors/mail.h"

namespace MailSpyBattleReport {
void open(const Mail& mailData);
}
