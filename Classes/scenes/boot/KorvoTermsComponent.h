#pragma once

#include "scenes/StepComponent.h"

#include <vector>

class SlotTerms;

/// At the first start: the player accepts the privacy policy and the terms of service, or leaves.
class KorvoTermsComponent : public StepComponent {
public:
    static constexpr const char* kAccepted = "TermsAccepted";  ///< event

    void onAdd() override;

private:
    void createUI();
    void acceptWhenAllAgreed();

    engine::Node* panel_ = nullptr;
    std::vector<SlotTerms*> rows_;
};
