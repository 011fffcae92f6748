#pragma once

// Lists the idle soldiers, those who are in no army.
namespace PrepareArmyView {
void open();
}
