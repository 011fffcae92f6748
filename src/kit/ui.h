#pragma once
#include "stage/layout.h"
#include "stage/widgets.h"

// The names that every window uses, without their namespaces.
using stage::Button;
using stage::CheckBox;
using stage::Color;
using stage::EditBox;
using stage::Image;
using stage::Label;
using stage::ListView;
using stage::LoadingBar;
using stage::Node;
using stage::NodePtr;
using stage::Panel;
using stage::RichText;
using stage::ScrollView;
using stage::Size;
using stage::Slider;
using stage::Vec2;
