#pragma once
#include "kit/BaseLayer.h"

// The user agreement.
class RegisterAgreementLayer : public BaseLayer {
public:
    RegisterAgreementLayer();
};
