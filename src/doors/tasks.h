#pragma once

// The window of the main task and the daily tasks. The rules of tasks are in state/TaskMode.h.
namespace TaskMainLayer {
void open();
}

// The window of the alliance's battle task of this week.
namespace TaskWeekBattle {
void open();
}
