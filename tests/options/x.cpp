#include "tween/Easing.h"

#include <gtest/gtest.h>
