#pragma once
#include "kit/CountControls.h"
