#pragma once
#include "kit/BaseLayer.h"

// The pages of the alliance's window.
namespace AllianceSearchLayer {
NodePtr create();
}
namespace AllianceMineLayer {
NodePtr create();
}

// The pages of the alliance's management.
namespace AllianceRankingListLayer {
NodePtr create();
}
namespace AllianceManageAdsLayer {
NodePtr create(bool isNotice);
}
namespace AllianceManageNameLayer {
NodePtr create(bool isShortName);
}
namespace AllianceManageIconLayer {
NodePtr create();
}
namespace AllianceManageRankNameLayer {
NodePtr create();
}
namespace AllianceManageRecruitLayer {
NodePtr create();
}
namespace AllianceManageDissolutionLayer {
NodePtr create(std::function<void()> dissolutionSuccessHandler);
}
namespace AllianceManageCamp {
void open();  // opens in a window of its own
}
