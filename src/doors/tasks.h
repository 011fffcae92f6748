#pragma once

// The player's tasks.
namespace TaskMainLayer {
void open();
}

// The battle task on which the player's alliance works this week.
namespace TaskWeekBattle {
void open();
}
