#pragma once

#include "foundation/FloatsInteger.h"
#include "ui/Screen.h"

// What the party's and the artifacts' screens have in common.
namespace party {

/// A battle power behind its crossed swords. The two are one block, however long the number is.
class PowerLabel : public engine::Node {
public:
    bool init(float fontSize);
    void setPower(const FloatsInteger& power);  ///< shows nothing for none

private:
    engine::Text* number_ = nullptr;
};

std::string ruleOfPlace(int cell);  ///< who alone may stand there, for the player; empty where anybody may

bool isSupporterOpen(int slot);
std::string whatOpensSupporter(int slot);

void bounceIn(engine::Node* panel, engine::Vec2 home);  ///< shows it, with a jolt from below

/// Slides the summary of artifacts or formations over a tab; it is made the first time.
enum class Summary { Artifacts, Formations };
void showSummary(engine::Node* area, Summary kind);

}  // namespace party
