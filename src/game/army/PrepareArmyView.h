#pragma once

// The soldiers who are in no army.
namespace PrepareArmyView {
void open();
}
