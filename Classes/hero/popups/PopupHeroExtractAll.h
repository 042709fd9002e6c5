#pragma once

#include "engine/core/Pending.h"
#include "hero/model/HeroData.h"
#include "ui/popups/ReportingPopup.h"

/// Asks whether the stones of all common heroes shall become level stones.
class PopupHeroExtractAll : public ReportingPopup {
public:
    void setExtracatAry(const std::vector<DB::Struct::Hero::UserData*>& /*heroes*/) { PENDING("the popup"); }
};
