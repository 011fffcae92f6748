#pragma once

// Lists who attacked the city while the player was away.
namespace AttackedNotice {
void show();
}
