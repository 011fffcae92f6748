#pragma once
#include <string>

#include "kit/ui.h"

// Helpers that the windows of both wars share.
namespace wars {

constexpr int camps = 3;

int ownCamp();  // 0 without a camp
std::string campName(int camp);
void showCampFlag(Image& image, int camp);  // hides the picture without a camp
std::string cityName(int cityId);           // empty for an unknown city

void showItemIcon(Image& image, int itemId);

std::string signUpIs(bool over);  // says that the sign-up is over, or that it isn't open yet

}  // namespace wars
