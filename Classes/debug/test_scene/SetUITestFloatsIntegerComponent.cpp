#include "battle/stage/SetUIBase.h"
#include "debug/test_scene/TestKit.h"
#include "engine/action/Actions.h"
#include "engine/graphics/Shapes.h"
#include "foundation/FindComponent.h"
#include "items/data/KorvoItemController.h"
#include "stats/StatContainer.h"
#include "ui/ItemStatView.h"

using namespace engine;

/// A calculator for two large numbers.
class SetUITestFloatsIntegerComponent : public SetUIBase {
protected:
    void setContentUI() override;

private:
    void createOperands(Node* panel);
    void createOperations(Node* panel);

    std::array<FloatsInteger, 2> operands_;
    std::array<Text*, 2> labels_{};
    std::size_t selected_ = 0;
    Text* comparison_ = nullptr;
};

namespace {

const ComponentClass<SetUITestFloatsIntegerComponent> componentClass("SetUITestFloatsIntegerComponent");

using Number = FloatsInteger;

constexpr std::pair<const char*, Number (*)(Number)> kSteps[] = {
    {"+1", [](Number n) { return n + 1; }},
    {"+100", [](Number n) { return n + Number("1E+2"); }},
    {"+10000", [](Number n) { return n + 10000; }},
    {"-1", [](Number n) { return n - 1; }},
    {"-100", [](Number n) { return n - 100; }},
    {"-10000", [](Number n) { return n - 10000; }},
    {"X2", [](Number n) { return n * 2; }},
    {"^2", [](Number n) { return n.pow(2); }},
    {"X0.5", [](Number n) { return n * Number("0.5"); }},
    {"/2", [](Number n) { return n / 2; }},
    {"/10", [](Number n) { return n / 10; }},
    {"/50", [](Number n) { return n / 50; }},
    {"RESET", [](Number) { return Number::ZERO; }},
};

constexpr std::pair<const char*, bool (*)(Number, Number)> kComparisons[] = {
    {"==", [](Number a, Number b) { return a == b; }},
    {"!=", [](Number a, Number b) { return a != b; }},
    {">=", [](Number a, Number b) { return a >= b; }},
    {"<=", [](Number a, Number b) { return a <= b; }},
};

/// Shows nothing: a place for a breakpoint.
void probeStats()
{
    const auto* items = KorvoItemController::getInstance();
    if (const auto* piece = items->getBasicData(ItemType::Equipment, 30313304)) ItemStatView::getStatContainer(piece)->getStatList();
    if (const auto* artifact = items->getBasicData(ItemType::Artifact, 30700001)) ItemStatView::getStatContainer(artifact)->getStatList();
}

/// Turns once in ten seconds while frames are drawn.
void addBusyIndicator()
{
    auto* ring = ui::add(testkit::layer(), Ring::create("res/dev/ui/common/base/img/img_bg_slot_circle_01.png"));
    ring->setName("timer");
    const auto step = [ring] { ring->setPercent(ring->getPercent() >= 100 ? 1 : ring->getPercent() + 1); };
    ring->runAction(repeatForever(sequence({call(step), wait(0.1f)})));
}

}  // namespace

void SetUITestFloatsIntegerComponent::setContentUI()
{
    auto* panel = testkit::addTopPanel(320);
    createOperands(panel);
    createOperations(panel);
    addBusyIndicator();
}

void SetUITestFloatsIntegerComponent::createOperands(Node* panel)
{
    testkit::Buttons selectors(panel, 6);
    for (const std::size_t operand : {0u, 1u}) {
        labels_[operand] = ui::addText(panel, "0", {.size = 28, .at = ui::at(UIPoint::TopCenter, {0, -14 - 60 * float(operand)})});
        selectors.add(operand == 0 ? "위" : "아래", [this, operand] {
            labels_[std::exchange(selected_, operand)]->setTextColor(Color::white);
            labels_[selected_]->setTextColor(testkit::kYellow);
        });
        selectors.endRow();
    }
    comparison_ = ui::addText(panel, "Cmp", {.size = 28, .color = Color{255, 60, 60}, .at = ui::at(UIPoint::TopRight, {-14, -74})});
}

void SetUITestFloatsIntegerComponent::createOperations(Node* panel)
{
    testkit::Buttons buttons(panel, 6, 128);
    for (const auto& step : kSteps) {
        buttons.add(step.first, [this, apply = step.second] {
            operands_[selected_] = apply(operands_[selected_]);
            labels_[selected_]->setString(operands_[selected_].toString());
        });
    }
    for (const auto& comparison : kComparisons) {
        buttons.add(comparison.first,
                    [this, holds = comparison.second] { comparison_->setString(holds(operands_[0], operands_[1]) ? "TRUE" : "FALSE"); });
    }
    buttons.add("Stats", probeStats);
}
