/*
 * Builds the advice as a plain layer; LoginLayer times its stay, fades it out and removes it.
 */
#include "game/login/HealthGameAdviceLayer.h"

#include "kit/BaseLayer.h"

stage::NodePtr HealthGameAdviceLayer::create() {
    auto advice = std::make_shared<BaseLayer>();
    advice->loadUI("health_game_advice");
    return advice;
}
