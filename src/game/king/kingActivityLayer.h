#pragma once

// The window of the war for the throne: when it is fought, who holds the towns, who leads.
namespace kingActivityLayer {
void open();
}
