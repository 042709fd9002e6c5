#pragma once

#include "foundation/FloatsInteger.h"
#include "ui/Screen.h"

// Shared by the screens of the party and of artifacts.
namespace party {

/// A battle power after its crossed swords. The two are placed as one, however long the number is.
class PowerLabel : public engine::Node {
public:
    bool init(float fontSize);
    void setPower(const FloatsInteger& power);  ///< hidden if zero

private:
    engine::Text* number_ = nullptr;
};

std::string ruleOfPlace(int cell);  ///< a text for the player: which heroes may stand there; empty if any may

bool isSupporterOpen(int slot);
std::string whatOpensSupporter(int slot);

void bounceIn(engine::Node* panel, engine::Vec2 home);  ///< shows it, with a jolt from below

/// Slides the summary of artifacts or formations over a tab; it is made the first time.
enum class Summary { Artifacts, Formations };
void showSummary(engine::Node* area, Summary kind);

}  // namespace party
