#pragma once
#include <string>

#include "kit/ui.h"

// What the windows around the two wars share.
namespace wars {

constexpr int camps = 3;

int ownCamp();  // 0 for none
std::string campName(int camp);
void showCampFlag(Image& image, int camp);  // hidden for no camp
std::string cityName(int cityId);           // "" for an unknown one

void showItemIcon(Image& image, int itemId);

std::string signUpIs(bool over);  // "sign-up is over", or "... is not open yet"

}  // namespace wars
