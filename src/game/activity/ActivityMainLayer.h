#pragma once

// The window of all activities.
namespace ActivityMainLayer {
enum Type { Normal, Operation, openService };
bool isAnyOpen(Type type);
bool checkIsHaveTip(Type type);  // an open one has a reward or is new
void showType(Type type);        // its tab
void show(int activityId);       // says so when that one isn't open
}  // namespace ActivityMainLayer
