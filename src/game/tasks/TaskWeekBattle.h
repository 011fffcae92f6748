#pragma once

// The battle task on which the player's alliance works this week.
namespace TaskWeekBattle {
void open();
}
